#include "game/UI/Communication/Social_Layer.h"

#include "engine/scene/Director.h"
#include "game/UI/Shared/People.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/SelectLayer.h"

namespace {

// The places in the list of those with this relation, the latest first.
std::vector<int> placesOf(Relation relation) {
    const GamePlayerInfo::Rows& people = player().m_arrSocial;
    std::vector<int> places;
    for (int i = static_cast<int>(people.size()) - 1; i >= 0; --i)
        if (people[i].size() >= 2 && readNumber(people[i][1]) == relation) places.push_back(i);
    return places;
}

}  // namespace

void Social_Layer::bind(LayoutBinder& layout) {
    _tabs.bind(layout, {{"_Box3Button1", "Box3Button1Name"}, {"_Box3Button2", "Box3Button2Name"}});
    layout.member("enter_bg", _namePlace);
    layout.member("enter_button", _look);
    layout.handler("Box3Button1", &Social_Layer::Box3Button1);
    layout.handler("Box3Button2", &Social_Layer::Box3Button2);
    layout.handler("EnterButton", &Social_Layer::EnterButton);
    layout.handler("CloseButton", &Social_Layer::CloseButton);
}

void Social_Layer::onNodeLoaded() {
    constexpr int kLongestName = 30, kPriority = -10;
    addScreenFrame(this, gameText("SocialTitle"));
    _friends = addList(kTagFriends, 9001);
    _blacklist = addList(kTagBlacklist, 9002);
    _friends->sayWhenEmpty("Social_no_friends");
    _blacklist->sayWhenEmpty("Social_no_blacklist");
    _name = EditBox::create({500, 50}, "ccbResources/empty.png");
    _name->setAnchor(0, 0);
    _name->setPosition(_namePlace->position());
    _name->setFontColor({255, 255, 255});
    _name->setMaxLength(kLongestName);
    _name->setSensitive(true);
    _name->setTouchPriority(kPriority);
    _name->addCompanion(_look.get());
    addChild(_name, 3, kTagName);
    RefreshSocialInfo(0);
}

Ref<RowList> Social_Layer::addList(int tag, int rowsTag) {
    constexpr float kBelow = 180, kAbove = 226;
    const float height = Director::sharedDirector()->windowSize().height - kBelow - kAbove;
    Ref<RowList> list = RowList::create({{0, kBelow}, {640, height}}, SocialPiece::kHeight, rowsTag);
    addChild(list, 1, tag);
    return list;
}

void Social_Layer::choose(Relation relation) {
    _tabs.choose(relation);
    showWhen(relation == kFriend, {_friends});
    showWhen(relation == kBlacklisted, {_blacklist});
}

void Social_Layer::RefreshSocialInfo(float) {
    fill(*_friends, kFriend, "Social_Friends_Title");
    fill(*_blacklist, kBlacklisted, "Social_Blacklist_Title");
    choose(static_cast<Relation>(_tabs.chosen()));
}

void Social_Layer::fill(RowList& list, Relation relation, std::string_view titleKey) {
    const std::vector<int> places = placesOf(relation);
    setText(_tabs[relation].caption, titleKey, places.size(), player().kMostOfRelation);
    list.refill(static_cast<int>(places.size()), [&](int index) {
        const int place = places[index];
        const std::string& name = player().m_arrSocial[place][0];
        if (auto* row = list.add<SocialPiece>("SocialPiece.ccbi", index, RowList::tagOf(name)))
            row->RefreshNode(relation, name, place);
    });
}

void Social_Layer::playerChanged(const ServerReply& reply) {
    if (reply.changed(Part::Friends)) RefreshSocialInfo(0);
}

void Social_Layer::replyArrived(const ServerReply& reply) {
    if (reply.id == "7A") openPlayerCard(this);
}

void Social_Layer::Box3Button1(Node*, int) {
    playClick();
    choose(kFriend);
}

void Social_Layer::Box3Button2(Node*, int) {
    playClick();
    choose(kBlacklisted);
}

void Social_Layer::EnterButton(Node*, int) {
    playClick();
    _name->endEditing();
    const std::string& name = _name->text();
    if (name.find('|') != std::string::npos) return HelperX::gameCCLog("the name has a separator");
    if (name.find_first_of("*%&$#@") != std::string::npos) {
        showNotice(this, gameText("netretcode_CJ"), 1);
        return;
    }
    facade().World7A(name);
}

void Social_Layer::CloseButton(Node*, int) {
    playClick();
    closeScreen(this, &Social_Layer::ClearLayer);
}

void Social_Layer::ClearLayer() {
    unscheduleAll();
    facade().World79Send();
    leaveScreen(this);
}

// --- One of them

void SocialPiece::bind(LayoutBinder& layout) {
    layout.member("BoxUame", _name);
    layout.handler("SocialInfoButton", &SocialPiece::SocialInfoButton);
    layout.handler("SocialDeleteButton", &SocialPiece::SocialDeleteButton);
}

void SocialPiece::RefreshNode(int kind, const std::string& name, int index) {
    _kind = kind == kFriend ? kFriend : kBlacklisted;
    _index = index;
    _name->setText(name);
    _name->setColor(_kind == kFriend ? Color{0, 255, 0} : Color{255, 0, 0});
}

void SocialPiece::SocialInfoButton(Node*, int) {
    playClick();
    facade().World7A(_name->text());
}

void SocialPiece::SocialDeleteButton(Node*, int) {
    constexpr int kQuestion = 79;
    playClick();
    Node* screen = RowList::screenOf(this);
    if (!screen) return;
    if (SelectLayer* question = askQuestion(screen, kQuestion, "", {.z = 98, .tag = 5555}))
        question->SocialSelect(_name->text(), _index, _kind);
}
