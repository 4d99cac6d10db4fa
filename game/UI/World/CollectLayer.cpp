/*
 * Shows the player's bookmarks under four tabs, with rows that can be renamed, marked, visited or
 * put up for deletion. Rows are built from m_arrBookmark; each edits its own copy and writes it
 * back through keep, which also sets m_bCollectListChanged. An edit sends no request itself:
 * SearchButton calls World7B when that flag is set, and closing calls World74. The number from
 * bookmarkedCell ties the parts together, in the row tags, as the key for writing back and as the
 * argument of the deletion question.
 */
#include "game/UI/World/CollectLayer.h"

#include "engine/scene/Director.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/World/WorldBg.h"

namespace {

constexpr float kRowHeight = 150, kListBottom = 160, kAroundList = 296;
constexpr int kFirstRow = 1000;
constexpr const char* kTabPictures[] = {"shuqian", "shoucang", "didui", "youhao"};

// The order of the fields in a bookmark. Fields must stay last, as it serves as their number, the
// least that a whole bookmark has.
enum Field { X, Y, Name, Marks, Fields };

int marksOf(const std::vector<std::string>& bookmark) { return readNumber(bookmark[Marks]); }

bool isUnder(CollectLayer::Tab tab, const std::vector<std::string>& bookmark) {
    // Checked first, because marksOf reads its field unchecked. A short entry shows under no tab,
    // not even All.
    if (bookmark.size() < Fields) return false;
    // The tabs from Collected on must keep the order of kPlaceMarks, as the tab's distance from
    // Collected picks the mark.
    return tab == CollectLayer::All || marksOf(bookmark) & kPlaceMarks[tab - CollectLayer::Collected];
}

}  // namespace

int bookmarkedCell(const std::vector<std::string>& bookmark) {
    // x 120 and y 45 give 120045, which is unique as long as y stays below 1000; an incomplete
    // bookmark gives 0.
    return bookmark.size() < Fields ? 0 : readNumber(bookmark[X]) * 1000 + readNumber(bookmark[Y]);
}

void CollectLayer::bind(LayoutBinder& layout) {
    layout.member("bookmarks", _icons[0]);
    layout.member("collect", _icons[1]);
    layout.member("Hostility", _icons[2]);
    layout.member("Friendly", _icons[3]);
    layout.handler("BookmarksButton", &CollectLayer::BookmarksButton);
    layout.handler("CollectButton", &CollectLayer::CollectButton);
    layout.handler("HostilityButton", &CollectLayer::HostilityButton);
    layout.handler("FriendlyButton", &CollectLayer::FriendlyButton);
    layout.handler("CloseButton", &CollectLayer::CloseButton);
}

void CollectLayer::onNodeLoaded() {
    addScreenFrame(this, gameText("collect_scene_title"));
    const Size window = Director::sharedDirector()->windowSize();
    _list = RowList::create({{0, kListBottom}, {window.width, window.height - kAroundList}}, kRowHeight);
    _list->sayWhenEmpty("collect_scene_no_book_mark");
    addChild(_list, 1, 8001);
    choose(All);
}

void CollectLayer::choose(Tab tab) {
    _tab = tab;
    for (int i = 0; i < 4; ++i)
        _icons[i]->setFrame(kTabPictures[i] + std::string(i == tab - All ? "_02.png" : "_01.png"));
    showRows(RowList::Shows::Top, 0.05f);
}

void CollectLayer::showRows(RowList::Shows shows, float interval) {
    GamePlayerInfo::Rows shown;
    // Each match goes in front, so the last entry comes first: A, B, C is shown as C, B, A.
    for (const std::vector<std::string>& bookmark : player().m_arrBookmark)
        if (isUnder(_tab, bookmark)) shown.insert(shown.begin(), bookmark);
    // Holds its own copy of the rows, so it stays valid even if the list calls it after this
    // method has returned.
    auto addRow = [this, shown](int index) {
        const int tag = kFirstRow + bookmarkedCell(shown[index]);
        if (auto* row = _list->add<CollectPiece>("CollectPiece.ccbi", index, tag))
            row->RefreshNode(shown[index]);
    };
    const int count = static_cast<int>(shown.size());
    if (shows == RowList::Shows::SamePlace)
        _list->refill(count, addRow);
    else
        _list->fill(count, addRow, interval);
}

// Removes no bookmark: the rows are built again under the same tab, and the list keeps its place.
void CollectLayer::ClearNode() { showRows(RowList::Shows::SamePlace, 0); }

void CollectLayer::CloseButton(Node*, int) {
    tapped("CloseButton");
    closeScreen(this, &CollectLayer::ClearLayer);
}

// CloseButton hands this to closeScreen; a visit through SearchButton leaves without it.
void CollectLayer::ClearLayer() {
    facade().World74();
    leaveScreen(this);
}

// --- Rows

void CollectPiece::bind(LayoutBinder& layout) {
    _marks.bind(layout, {"collect", "Hostility", "Friendly"});
    layout.member("collect_scene_loc", _place);
    layout.member("collect_picec_playerName", _namePlace);
    layout.handler("CollectButton", &CollectPiece::CollectButton);
    layout.handler("HostilityButton", &CollectPiece::HostilityButton);
    layout.handler("FriendlyButton", &CollectPiece::FriendlyButton);
    layout.handler("SelectButton1", &CollectPiece::SelectButton1);
    layout.handler("SearchButton", &CollectPiece::SearchButton);
    layout.handler("ClearButton", &CollectPiece::ClearButton);
}

void CollectPiece::onNodeLoaded() {
    _name = EditBox::create({350, 48}, "ccbResources/empty.png");
    _name->setFont("Helvetica-Bold", 23);
    _name->setMaxLength(30);
    _name->setInputMode(EditBox::InputMode::SingleLine);
    _name->setAnchor(0, 0.5f);
    _name->setPosition(_namePlace->position());
    _name->setDelegate(this);
    // Locked until SelectButton1 opens it for editing; editBoxEditingDidEnd locks it again.
    _name->setEnabled(false);
    addChild(_name, 100, kTagName);
}

void CollectPiece::RefreshNode(const std::vector<std::string>& bookmark) {
    // The bookmark must have all its fields, as they are read unchecked; showRows passes only
    // those that isUnder has let through.
    _bookmark = bookmark;
    _place->setText(formatText("(%s,%s)", _bookmark[X], _bookmark[Y]));
    _name->setText(_bookmark[Name]);
    _marks.show(marksOf(_bookmark));
}

// The player's list may have come anew meanwhile.
void CollectPiece::keep() {
    for (std::vector<std::string>& entry : player().m_arrBookmark) {
        // Found by cell and not by index, so a list in another order is still written in the right
        // place. If the cell is gone, nothing is written and the flag stays as it was.
        if (bookmarkedCell(entry) != bookmarkedCell(_bookmark)) continue;
        entry = _bookmark;
        facade().m_bCollectListChanged = true;
    }
}

void CollectPiece::toggle(int mark) {
    playClick();
    // Flips one bit of a number that is kept as text: 3 with a mark of 1 becomes 2. The row stays
    // in view even if it no longer fits the tab, until the rows are built again.
    _bookmark[Marks] = std::to_string(marksOf(_bookmark) ^ mark);
    _marks.show(marksOf(_bookmark));
    keep();
}

void CollectPiece::SelectButton1(Node*, int) {
    playClick();
    _name->setEnabled(true);
    _name->setBackground("edit_field.png");
    _name->beginEditing();
}

// The separators of the saved list stay out of names.
void CollectPiece::editBoxEditingDidEnd(EditBox*) {
    _name->setEnabled(false);
    _name->setBackground("ccbResources/empty.png");
    const bool isBlank = _name->text().find_first_not_of(' ') == std::string::npos;
    if (isBlank) _name->setText(_bookmark[Name]);  // it goes by the name that it has
    // An unchanged name ends here, and so does a blank one, which has just been put back; neither
    // marks the list as changed.
    if (_name->text() == _bookmark[Name]) return;
    if (_name->text().find_first_of("*%&$#@|") == std::string::npos) {
        _bookmark[Name] = _name->text();
        return keep();
    }
    // Only a name with one of the separators gets this far; the row goes back to the name it had.
    _name->setText(_bookmark[Name]);
    if (GameScene* game = gameScene()) showNotice(game->root(), gameText("Collect is not valid"));
}

// What has changed in the list is saved with the look at the place.
void CollectPiece::SearchButton(Node*, int) {
    playClick();
    GameScene* game = gameScene();
    if (!game) return;
    // The cell and the map are fetched before leaveScreen, since this row belongs to the screen
    // that goes.
    const int x = readNumber(_bookmark[X]), y = readNumber(_bookmark[Y]);
    auto* map = game->root()->childByTag<WorldBg>(kTagWorldMap);
    leaveScreen(RowList::screenOf(this));
    if (map) map->showCell(x, y);
    // Cells count from 1 and pixels from 0, so x 3 is sent as 2 * kWorldCellPixels.
    if (facade().m_bCollectListChanged)
        facade().World7B((x - 1) * kWorldCellPixels, (y - 1) * kWorldCellPixels);
}

void CollectPiece::ClearButton(Node*, int) {
    playClick();
    GameScene* game = gameScene();
    if (!game) return;
    // Deletes nothing yet; the cell number goes along with the question to tell which bookmark is
    // meant.
    askQuestion(game->root(), 100,
                gameText("collect_scene_delete_prompt", _bookmark[Name], _bookmark[X], _bookmark[Y]),
                {.z = 90, .tag = 1110}, {.m_iSelectArg = bookmarkedCell(_bookmark)});
}
