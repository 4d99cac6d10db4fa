#include "game/Gameplayerinfo/GamePlayerPropInfo.h"

#include <algorithm>
#include <iterator>
#include <numeric>

#include "game/Gameplayerinfo/SectionWidths.h"
#include "game/core/HelperX.h"
#include "game/core/RecordCutter.h"
#include "game/tables/Catalogue.h"

namespace {

// The countable items in the order of the record.
struct Items {
    int first;
    int last;
    bool isInOldLayout;
};
constexpr Items kCounted[] = {
    {1, 18, true},      {400, 420, false},   {501, 509, true},   {510, 513, false},   {1003, 1006, true},
    {2001, 2002, true}, {2007, 2009, false}, {2021, 2022, true}, {2023, 2026, false}, {2029, 2030, false},
};
static_assert(std::accumulate(std::begin(kCounted), std::end(kCounted), 0, [](int sum, const Items& items) {
                  return sum + items.last - items.first + 1;
              }) == GamePlayerPropInfo::kCountedItems);

// The items of the bag in the order of their positions.
constexpr struct {
    int first;
    int last;
} kPositions[] = {
    {2001, 2002}, {16, 16},     {11, 11},     {13, 13},   {15, 15},   {14, 14},     {2022, 2022},
    {2021, 2021}, {1006, 1006}, {1005, 1005}, {501, 509}, {1, 10},    {12, 12},     {2009, 2009},
    {419, 419},   {510, 513},   {403, 403},   {413, 413}, {412, 412}, {2008, 2008}, {2007, 2007},
    {17, 19},     {400, 402},   {404, 411},   {414, 418}, {420, 420}, {1001, 1004}, {2010, 2020},
    {2023, 2030}, {3001, 3008}, {4001, 4016},
};

// Its place in the record; -1 for an item that is never owned.
int placeOf(int id) {
    int place = 0;
    for (const Items& items : kCounted) {
        if (id >= items.first && id <= items.last) return place + id - items.first;
        place += items.last - items.first + 1;
    }
    return -1;
}

}  // namespace

void GamePlayerPropInfo::cleanSharedPropInfo() {
    _quantities.fill(0);
    for (int id : {1, 12, 2022}) _quantities[placeOf(id)] = 1;
    getPropAry();
}

int GamePlayerPropInfo::getPropInfoFromNetString(std::string_view record) {
    return getPropInfoFromNetStringNew(record, layoutVariant());
}

int GamePlayerPropInfo::getPropInfoFromNetStringNew(std::string_view record, int variant) {
    bool isOld = variant == kOldLayout;
    if (record.size() != width::kItems.in(isOld)) {
        if (!isOld) reportRecordLength("Gameplayerinfo/GamePlayerPropInfo", __func__, __LINE__);
        return -1;
    }
    RecordCutter cut(record);
    int place = 0;
    for (const Items& items : kCounted)
        for (int id = items.first; id <= items.last; ++id, ++place)
            if (!isOld || items.isInOldLayout) _quantities[place] = cut.digits(digitsOf(id));
    getPropAry();
    return 0;
}

int GamePlayerPropInfo::getPropQuantity_By_PropID(int id) const {
    int place = placeOf(id);
    return place < 0 ? 0 : _quantities[place];
}

int GamePlayerPropInfo::setPropQuantity_By_PropID(int id, int quantity) {
    int place = placeOf(id);
    if (place < 0) return -1;
    _quantities[place] = std::clamp(quantity, 0, mostOf(id));
    getPropAry();
    return 0;
}

int GamePlayerPropInfo::addPropQuantity_By_PropID(int id, int number) {
    return setPropQuantity_By_PropID(id, boundedSum(getPropQuantity_By_PropID(id), number));
}

int GamePlayerPropInfo::propIdAt(int position) {
    if (position < 1) return 1;
    for (auto [first, last] : kPositions) {
        if (position <= last - first + 1) return first + position - 1;
        position -= last - first + 1;
    }
    return 1;
}

int GamePlayerPropInfo::getPropLibIndex(int id) { return PropLib.row(id); }

int GamePlayerPropInfo::lastPosition() { return hasNewLayouts() ? 85 : 31; }

bool GamePlayerPropInfo::isForSale(int position) {
    return position <= 20 || (position >= 34 && position <= 43);
}

void GamePlayerPropInfo::getPropAry() {
    bag = shop = {};
    auto add = [](Positions& positions, int position, int kind) {
        positions.all.push_back(position);
        if (kind >= 1 && kind <= 3) positions.kinds[kind - 1].push_back(position);
    };
    for (int position = 1; position <= lastPosition(); ++position) {
        int id = propIdAt(position);
        int kind = PropLib.number(PropLib.row(id), PropLib.kind);
        if (getPropQuantity_By_PropID(id) > 0) add(bag, position, kind);
        if (isForSale(position)) add(shop, position, kind);
    }
    auto log = [](std::string_view format, const Positions& positions) {
        HelperX::gameCCLog(format, positions.all.size(), positions.kinds[0].size(), positions.kinds[1].size(),
                           positions.kinds[2].size());
    };
    log("包裹%d个：1类%d个，2类%d个，3类%d个", bag);
    log("商店%d个：1类%d个，2类%d个，3类%d个", shop);
}
