/*
 * Checks the chat from the server's raw frames to what the player reads, and from his typing to
 * what becomes of the line. The fixture feeds frames into the shared GameSysChatLogic, lets the
 * notification pool run and hands the replies on to the screens in the scene. The tests then read
 * the rows of the chat window, its boxes or the one-line strip. Lines and drafts belong to the
 * chat logic and not to the window, so they are there before one opens and after it closes. The
 * last tests cover the card of a player and the lists of friends and blocked players.
 */
#include <gmock/gmock.h>

#include "app/Words.h"
#include "engine/input/Keys.h"
#include "engine/widget/EditBox.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/UI/Communication/ChatBar.h"
#include "game/UI/Communication/ChatBarCustomNode.h"
#include "game/UI/Communication/ChatLayer.h"
#include "game/UI/Communication/ChatPlayerInfo.h"
#include "game/UI/Communication/Social_Layer.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/launch/GameCCBIConfig.h"
#include "game/net/GameSysChatLogic.h"
#include "tests/support/Notices.h"
#include "tests/support/SentMessages.h"

using testing::ElementsAre;
using testing::StartsWith;

namespace {

// The fourth field of a line. A whisper has two channels, one for those that come in and one for
// the player's own as the server sends them back.
constexpr const char *kWorld = "1", *kAlliance = "2", *kWhisper = "3", *kSystem = "4", *kOwnWhisper = "6";

// What the server sends of a line.
std::string lineOf(const std::string& name, const std::string& words, const std::string& channel = kWorld,
                   const std::string& kind = "1", const std::string& level = "25") {
    // Thirteen fields, of which the tests vary the channel (4th), kind (5th), name (6th), level
    // (8th) and the words at the end. The level may carry more after a blank, as in "25 V3".
    return joinText({"Recipient", "A007", "101", channel, kind, name, "1", level, "04",
                     "06Sharks000000000000", "0001234", "1800000000", words},
                    "|");
}

class ChatScreensTest : public SentMessagesTest {
protected:
    ChatScreensTest() {
        GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
        facade.ServerchangeDefTextList(3);
        // Lines under this name are the player's own, and the alliance below is the one that
        // lineOf puts into its second field.
        player.m_strNickName = "Ann";
        player.m_C_PlayerUnionInfo.Join_The_Union("A007", "06Sharks000000000000");
        connect();
        free();  // the player's record that it asks for is no matter here
    }
    // An empty frame: length 0000, then id 90 and code 00. The tests call it again to undo a
    // netReadFail.
    void connect() { chat.netReadSuccess("113000020270115080000" + std::string("9000")); }
    // A push, as the screens hear it from the game scene.
    void push(const std::string& line, std::string_view id = "93") {
        // The head carries the length of the line in four digits, then the id and the code 00. The
        // tests use id 93 for the world, 92 for whispers and 96 for the alliance.
        chat.netReadSuccess(formatText("113%04d20270115080000%s00%s", line.size(), id, line));
        // The screens are told only after the pool has run, as what the logic reports waits there
        // until then.
        GameSysNotifyPool::sharedGameSysNotifyPool()->msgSendscheduleUpdate(0);
        // The list is swapped for an empty one first, so whatever a screen sets off while it is
        // told goes into the new list and does not disturb this loop.
        for (const auto& [name, payload] : std::exchange(heard, {}))
            if (name == notification::mainReply)
                ReplyListener::tell(*stage.scene(), &ReplyListener::replyArrived,
                                    ServerReply(payload.dict()));
    }
    ChatLayer* open(int page = ChatLayer::kAll) {
        // The window hangs in the scene, and the plain pointer is good until removeFromParent. A
        // test that closes the window has to open another and take the new pointer.
        Ref<ChatLayer> window = stage.add(loadLayout<ChatLayer>("ChatLayer.ccbi", stage.scene()));
        window->showPage(page);
        stage.step();
        return window.get();
    }
    // The boxes sit one level down, in the window's parts, while the list of lines is a direct
    // child.
    static EditBox* box(ChatLayer* window, int tag) {
        for (const Ref<Node>& part : window->children())
            if (auto* found = part->childByTag<EditBox>(tag)) return found;
        return nullptr;
    }
    static RowList* lines(ChatLayer* window) { return window->childByTag<RowList>(ChatLayer::kTagLines); }
    static std::vector<std::string> textsOf(ChatLayer* window) {
        std::vector<std::string> texts;
        // Relies on the label being the first child of a row. The order is that of the list, the
        // newest line last.
        for (const Ref<ChatBarCustomNode>& row : lines(window)->rows<ChatBarCustomNode>())
            texts.push_back(static_cast<Label*>(row->children().front().get())->text());
        return texts;
    }

    GameSysChatLogic& chat = *GameSysChatLogic::sharedGameSysChatLogic();
};

TEST_F(ChatScreensTest, ALineTellsWhoSpeaksToWhom) {
    // One line in its two forms, for the window's page and for the strip. The strip leaves out the
    // Vip mark and cuts long lines: "[World]Bob:" and 40 letters are 51 characters, of which 37
    // and three dots remain. Only kind 2 loses what stands before the star, so "2*3" as plain talk
    // stays whole. A line with too few fields gives no text at all.
    const struct {
        std::string line, page, strip;
    } cases[] = {
        {lineOf("Bob", "Hi"), "[World] Bob: Hi", "[World]Bob:Hi"},
        {lineOf("Bob", "Hi", kWorld, "1", "25 V3"), "[World] (Vip3) Bob: Hi", "[World]Bob:Hi"},
        {lineOf("Bob", "77*Won", kAlliance, "2"), "[Alliance] Bob: Won", "[Alliance]Bob:Won"},
        {lineOf("Bob", "2*3", kAlliance), "[Alliance] Bob: 2*3", "[Alliance]Bob:2*3"},
        {lineOf("Bob", "Hi", kWhisper), "[Whisper] Bob tells you: Hi", "[Whisper]Bob:Hi"},
        {lineOf("Ann", "Hi", kOwnWhisper), "[Whisper] You tell Recipient: Hi",
         "[Whisper] You tell Recipient: Hi"},
        {lineOf("", "Hi", kSystem), "[System] Hi", "[System]Hi"},
        {lineOf("Master", "Hi", "5"), "[Game master] Master:Hi", "[Game master]Master:Hi"},
        {"too|short", "", ""},
        {lineOf("Bob", std::string(22, 'a')), "[World] Bob: " + std::string(22, 'a'),
         "[World]Bob:" + std::string(22, 'a')},  // 36 characters
        {lineOf("Bob", std::string(40, 'a')), "[World] Bob: " + std::string(40, 'a'),
         "[World]Bob:" + std::string(26, 'a') + "..."},
    };
    for (const auto& each : cases) {
        const ChatLine::Record record = splitText(each.line, "|");
        EXPECT_EQ(ChatLine(record).text(), each.page);
        EXPECT_EQ(ChatLine(record, ChatLine::Strip).text(), each.strip);
    }
    // The number before the star is not lost but kept as the report that the line refers to.
    EXPECT_EQ(ChatLine(splitText(lineOf("Bob", "77*Won", kWorld, "2"), "|")).report, "77");
}

TEST_F(ChatScreensTest, NewLinesJoinAtTheFootAndDisturbNobody) {
    // Comes before there is a window, and must be in the list once one opens.
    push(lineOf("Bob", "before the window opened"));
    ChatLayer* window = open();
    push(lineOf("Cleo", "whispered", kWhisper), "92");
    push(lineOf("Dan", "to the alliance", kAlliance), "96");
    // A "2" beside a name means blocked, a "1" a friend. Troll's line must not reach the list.
    player.m_arrSocial = {{"Troll", "2"}};
    push(lineOf("Troll", "Boo"));
    EXPECT_THAT(textsOf(window),
                ElementsAre("[World] Bob: before the window opened", "[Whisper] Cleo tells you: whispered",
                            "[Alliance] Dan: to the alliance"));
    window->showPage(ChatLayer::kPrivate);
    EXPECT_THAT(textsOf(window), ElementsAre("[Whisper] Cleo tells you: whispered"));

    window->showPage(ChatLayer::kAll);
    for (int i = 1; i <= 40; ++i) push(lineOf("Bob", formatText("line %d", i)));
    EXPECT_EQ(textsOf(window).size(), 30u);
    EXPECT_EQ(textsOf(window).back(), "[World] Bob: line 40");
    // Offset 0 is the foot of the list, so a reader who is at the foot follows the new lines.
    EXPECT_EQ(lines(window)->contentOffset().y, 0);

    // Who reads further up keeps his place.
    const Ref<ChatBarCustomNode> read = lines(window)->rows<ChatBarCustomNode>()[15];
    // Scrolls up from the foot. The next line pushes the oldest row out and joins below, so the
    // offset has to change for the row being read to stay where it is.
    lines(window)->setContentOffset({0, -200});
    const Point place = read->toWorldSpace({});
    push(lineOf("Eve", "and one more"));
    EXPECT_EQ(read->toWorldSpace({}), place);
    // A tap opens the card of who has spoken, whatever has come since.
    stage.tap(centreOf(read));
    // Arrives between the opening of the card and the tap on its button. A card that remembered a
    // row number would now whisper to the wrong player.
    push(lineOf("Eve", "and another"));
    auto* card = window->childByTag<ChatPlayerInfo>(ChatPlayerInfo::kTag);
    ASSERT_TRUE(card);
    stage.tapOn(card, "Chat_privateButton");
    EXPECT_EQ(box(window, ChatLayer::kTagRecipient)->text(), "Bob");
}

TEST_F(ChatScreensTest, WhatIsTypedStaysUntilItHasGoneOut) {
    // Five reasons why a line cannot go out. In each the player is told why and his words stay in
    // the box. The last name holds a "|", which would break the line into other fields.
    const struct {
        const char* what;
        int page;
        const char* recipient;
        const char* told;  // a key
        std::function<void()> before;
    } cases[] = {
        {"silenced", ChatLayer::kAll, "", "time_limit_prompt2",
         [&] { facade.m_strStopTime = std::to_string(clock::now() + 60); }},
        {"no connection", ChatLayer::kAll, "", "netretcode_Long",
         [&] { chat.netReadFail(NetFailure::receiveFailed); }},
        {"to nobody", ChatLayer::kPrivate, "", "whisper_message_prompt", nullptr},
        {"to himself", ChatLayer::kPrivate, "Ann", "message_scene_whiper_prompt", nullptr},
        {"to no name", ChatLayer::kPrivate, "Bob|FFFF", "whisper_not_exist2", nullptr},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        // Undoes what the case before has left, the silence and the lost connection, so that only
        // one reason is at work.
        facade.m_strStopTime = "0";
        connect();
        if (each.before) each.before();
        ChatLayer* window = open(each.page);
        box(window, ChatLayer::kTagMessage)->setText("Hello");
        box(window, ChatLayer::kTagRecipient)->setText(each.recipient);
        heard.clear();
        stage.tapOn(window, "ChatButton01");
        // Some reasons appear as a notice on the window and others as a prompt. The test takes
        // whichever is there.
        const std::string told = noticeOn(window) ? noticeOn(window)->notice() : prompt();
        // The 60 belongs to the silenced case, whose time ends 60 seconds from now.
        EXPECT_EQ(told, gameText(each.told, 60));
        EXPECT_EQ(box(window, ChatLayer::kTagMessage)->text(), "Hello");
        window->removeFromParent();
    }
}

TEST_F(ChatScreensTest, ADoubleTapSendsOnceAndAsksForNothing) {
    connect();
    ChatLayer* window = open();
    box(window, ChatLayer::kTagMessage)->setText("Hello");
    stage.tapOn(window, "ChatButton01");
    EXPECT_EQ(box(window, ChatLayer::kTagMessage)->text(), "");
    // The box is empty by now, and the second tap must not complain that there is nothing to send.
    stage.tap(centreOf(Control::byTapName(*window, "ChatButton01")));
    EXPECT_FALSE(noticeOn(window));
}

TEST_F(ChatScreensTest, ALineThatNobodyHasHeardComesBack) {
    ChatLayer* window = open(ChatLayer::kPrivate);
    EditBox* message = box(window, ChatLayer::kTagMessage);
    // Types a line and sends it with the return key, five seconds after the one before.
    auto say = [&](const char* words) {
        clock::advance(5);
        message->beginEditing();
        message->insert(words);
        message->pressReturn();
    };
    box(window, ChatLayer::kTagRecipient)->setText("Bob");
    say("Hello");
    EXPECT_EQ(message->text(), "");
    EXPECT_TRUE(message->isEditing()) << "the next line can follow";
    // The server's copy of the whisper, in channel 6, proves that it arrived. From here on a lost
    // connection has nothing to give back.
    push(lineOf("Ann", "Hello", kOwnWhisper), "92");
    chat.netReadFail(NetFailure::receiveFailed);
    EXPECT_EQ(message->text(), "") << "it was heard";

    connect();
    say("Are you there?");
    // The player is on another page when the refusal comes, so the window has to return to the
    // whispers along with the words.
    window->showPage(ChatLayer::kAll);
    // The same head as in connect, but with the id of whispers and a code other than 00: the
    // server refuses the line.
    chat.netReadSuccess(
        "113000020270115080000"
        "92C9");
    EXPECT_EQ(message->text(), "Are you there?");
    EXPECT_TRUE(box(window, ChatLayer::kTagRecipient)->isVisible()) << "where it was to go";

    // Neither a tap elsewhere nor a closed window sends or loses it.
    message->beginEditing();
    message->insert(" Bob?");
    message->endEditing();
    window->removeFromParent();
    // The drafts are kept by page. The only one left tells which page to open, and the new window
    // has to fill both boxes from it.
    window = open(chat.drafts.begin()->first);
    EXPECT_EQ(box(window, ChatLayer::kTagMessage)->text(), "Are you there? Bob?");
    EXPECT_EQ(box(window, ChatLayer::kTagRecipient)->text(), "Bob");

    // What Bob was to read is not offered to somebody else.
    window->whisperTo("Bob");
    EXPECT_EQ(box(window, ChatLayer::kTagMessage)->text(), "Are you there? Bob?");
    // Another recipient empties the box and drops the stored draft with it. Bob again, as above,
    // leaves both alone.
    window->whisperTo("Cleo");
    EXPECT_EQ(box(window, ChatLayer::kTagRecipient)->text(), "Cleo");
    EXPECT_EQ(box(window, ChatLayer::kTagMessage)->text(), "");
    EXPECT_TRUE(chat.drafts.empty());
}

// Neither what it has said nor what it was to hear.
TEST_F(ChatScreensTest, NothingOfAFormerAllianceStaysInTheChat) {
    auto strip = stage.add(loadLayout<ChatBar>("ChatBar.ccbi", stage.scene()));
    push(lineOf("Bob", "Hi"));
    push(lineOf("Dan", "Stage 3 at nine", kAlliance), "96");
    ChatLayer* window = open(ChatLayer::kAlliance);
    EditBox* message = box(window, ChatLayer::kTagMessage);
    // Typed but not sent, so there is also a draft that was meant for the old alliance.
    message->beginEditing();
    message->insert("I am in");
    EXPECT_THAT(textsOf(window), ElementsAre("[Alliance] Dan: Stage 3 at nine"));

    player.m_C_PlayerUnionInfo.Join_The_Union("A008", "06Whales000000000000");
    // The new alliance is only in the record so far. This tells the window and the strip, which
    // both have to drop the old lines.
    ReplyListener::tell(*stage.scene(), &ReplyListener::playerChanged, allChanged());
    EXPECT_THAT(textsOf(window), ElementsAre());
    EXPECT_EQ(message->text(), "");
    window->showPage(ChatLayer::kAll);
    EXPECT_THAT(textsOf(window), ElementsAre("[World] Bob: Hi"));
    // Dan's line was the newest, so the strip has to go back to the one before it.
    EXPECT_TRUE(nodeWithWords(*strip, "[World]Bob:Hi"));
}

// A whisper that has not gone out is nothing that everybody may read.
TEST_F(ChatScreensTest, EachPageKeepsItsOwnLine) {
    ChatLayer* window = open();
    EditBox* message = box(window, ChatLayer::kTagMessage);
    auto type = [&](const char* words) {
        message->beginEditing();
        message->insert(words);
    };
    // Button 3 leads to the whispers and button 1 back to the page that the window opened with.
    stage.tapOn(window, "Box4Button3");
    box(window, ChatLayer::kTagRecipient)->setText("Bob");
    type("The code is 4711");
    stage.tapOn(window, "Box4Button1");
    // The whisper must not appear in the box of a page that goes out to everybody.
    EXPECT_EQ(message->text(), "");
    type("Good morning");
    stage.tapOn(window, "Box4Button3");
    EXPECT_EQ(message->text(), "The code is 4711");
    stage.tapOn(window, "Box4Button1");
    EXPECT_EQ(message->text(), "Good morning");

    // What comes back to another page waits there.
    stage.tapOn(window, "ChatButton01");
    stage.tapOn(window, "Box4Button2");
    type("Friends!");
    // The greeting sent from the first page is still unanswered when the connection breaks. The
    // box now holds words for another page, so the greeting goes back into the draft of its own
    // page.
    chat.netReadFail(NetFailure::receiveFailed);
    EXPECT_EQ(message->text(), "Friends!");
    stage.tapOn(window, "Box4Button1");
    EXPECT_EQ(message->text(), "Good morning");
}

TEST_F(ChatScreensTest, APhonesKeyboardLeavesBoxesAndNewestLinesFree) {
    // Holds for the whole program, so it is set back at the end. Otherwise later tests would run
    // with a keyboard on the screen.
    keys::isOnScreen = true;
    ChatLayer* window = open();
    push(lineOf("Bob", "Hi"));
    EditBox* message = box(window, ChatLayer::kTagMessage);
    const Point rest = message->toWorldSpace({});
    // The keyboard is taken to cover the lower 45 percent of the window: at a height of 1000 all
    // must lie above 450.
    const float keyboard = Director::sharedDirector()->windowSize().height * 0.45f;
    message->beginEditing();
    EXPECT_GE(message->toWorldSpace({}).y, keyboard);
    // There is a single line, so the front row is also the newest.
    EXPECT_GT(lines(window)->rows<ChatBarCustomNode>().front()->toWorldSpace({}).y, keyboard);
    message->endEditing();
    EXPECT_EQ(message->toWorldSpace({}), rest);
    keys::isOnScreen = false;
}

TEST_F(ChatScreensTest, TheStripShowsTheNewestLineThatThePlayerWantsToHear) {
    auto strip = stage.add(loadLayout<ChatBar>("ChatBar.ccbi", stage.scene()));
    auto text = [&] {
        // The label is known by its text, which starts with the channel in brackets. Without such
        // a label the result is empty.
        for (const Ref<Node>& part : strip->children())
            if (auto* label = dynamic_cast<Label*>(part.get()); label && label->text().starts_with('['))
                return label->text();
        return std::string();
    };
    // Before a line has come the strip shows a welcome.
    EXPECT_EQ(text(), "[System]Welcome to Farwater!");
    push(lineOf("Bob", "Hi"));
    player.m_arrSocial = {{"Troll", "2"}};
    push(lineOf("Troll", "Boo"));
    // Troll's line is the newer one, but he is blocked, so Bob's stays.
    EXPECT_EQ(text(), "[World]Bob:Hi");
}

// What can be done about somebody, from his card.
TEST_F(ChatScreensTest, ACardOffersWhatMakesSense) {
    player.m_arrSocial = {{"Bob", "1"}, {"Troll", "2"}};
    // A friend can still be blocked and a blocked player befriended, but neither twice. Ann is the
    // player himself, for whom both are off.
    const struct {
        const char* name;
        bool canBefriend, canBlock;
    } cases[] = {{"Cleo", true, true}, {"Bob", false, true}, {"Troll", true, false}, {"Ann", false, false}};
    facade.m_bSocialListChanged = true;  // somebody else's place in it
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        auto screen = stage.add(Node::create());
        ChatPlayerInfo::open(screen, splitText(lineOf(each.name, "Hi"), "|"));
        Node* card = screen->getChildByTag(ChatPlayerInfo::kTag);
        ASSERT_TRUE(card);
        // The captions are labels of their own, so the button is found by lying at exactly the
        // same position. The caption has to be on the card; a caption without a button counts as
        // not offered.
        auto isOffered = [&](const char* key) {
            const Node* caption = nodeWithWords(*card, gameText(key));
            for (const Ref<Node>& part : card->children())
                if (auto* button = dynamic_cast<ControlButton*>(part.get());
                    button && button->position() == caption->position())
                    return button->isEnabled();
            return false;
        };
        EXPECT_EQ(isOffered("Social_Friends_Confirm"), each.canBefriend);
        EXPECT_EQ(isOffered("Social_Blacklist_Confirm"), each.canBlock);
        // Takes the card away with its screen, so that the next case starts with none.
        screen->removeFromParent();
    }
}

TEST_F(ChatScreensTest, WhoIsTakenOffTheListsIsSavedOnLeaving) {
    player.m_arrSocial = {{"Bob", "1"}, {"Troll", "2"}, {"Cleo", "1"}};
    auto screen = stage.add(loadLayout<Social_Layer>("Social_Layer.ccbi", stage.scene()));
    // Finds out which of the four names each row shows, from the top down. A name outside this
    // list would go unnoticed.
    auto names = [&](int tag) {
        std::vector<std::string> found;
        for (const Ref<SocialPiece>& row : screen->childByTag<RowList>(tag)->rows<SocialPiece>())
            for (const char* name : {"Bob", "Cleo", "Dan", "Troll"})
                if (nodeWithWords(*row, name)) found.emplace_back(name);
        return found;
    };
    // The newest entry is on top, the reverse of the record, so Bob is row 1 here although he is
    // entry 0 there.
    EXPECT_THAT(names(Social_Layer::kTagFriends), ElementsAre("Cleo", "Bob"));
    EXPECT_THAT(names(Social_Layer::kTagBlacklist), ElementsAre("Troll"));
    stage.tapOn(screen->childByTag<RowList>(Social_Layer::kTagFriends)->rows<SocialPiece>()[1],
                "SocialDeleteButton");
    // Moves Bob from entry 0 to entry 1 while the question is open. Deleting by the old number
    // would remove Dan, so the name has to decide.
    player.m_arrSocial.insert(player.m_arrSocial.begin(), {"Dan", "1"});  // a new list has come meanwhile
    auto* question = screen->childByTag<SelectLayer>(5555);
    ASSERT_TRUE(question);
    EXPECT_EQ(question->notice(), gameText("Social_Friends_Delete_Text", "Bob"));
    stage.tapOn(question, "ConfirmButton");
    EXPECT_EQ(player.m_arrSocial, (GamePlayerInfo::Rows{{"Dan", "1"}, {"Troll", "2"}, {"Cleo", "1"}}));
    EXPECT_THAT(names(Social_Layer::kTagFriends), ElementsAre("Cleo", "Dan"));
    // Taking somebody off changes only the record. The server hears of it when the screen is left.
    EXPECT_EQ(sent(), "");
    screen->ClearLayer();
    // The whole list goes out at once, name and kind joined by '#' and the entries by '*', with
    // Dan in it and Bob gone.
    EXPECT_THAT(sent(), StartsWith("79|A123456789|Dan#1*Troll#2*Cleo#1"));
}

}  // namespace
