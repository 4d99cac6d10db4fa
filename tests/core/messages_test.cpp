#include <gmock/gmock.h>

#include <fstream>
#include <set>

#include "engine/base/Clock.h"
#include "engine/service/Files.h"
#include "engine/service/Sound.h"
#include "game/core/GameBaseSound.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/GameQenHelper.h"
#include "game/core/Md5.h"
#include "game/core/NetMsgHead.h"
#include "game/tables/WordLists.h"
#include "tests/support/Stage.h"

using Codec = GameQenHelper;

namespace {

std::string md5(std::string_view text) {
    std::uint8_t digest[16];
    md5_calc_64(digest, text.data(), text.size());
    std::string hex;
    for (int byte : digest) hex += formatText("%02x", byte);
    return hex;
}

}  // namespace

TEST(Md5, GivesTheKnownDigests) {
    EXPECT_EQ(md5(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(md5("message digest"), "f96b697d7cb7938d525a2f31aaf161d0");
    EXPECT_EQ(md5("12345678901234567890123456789012345678901234567890123456789012345678901234567890"),
              "57edf4a22be3c955ac49da2e2107b67a");
    for (std::size_t length : {55, 56, 63, 64, 65, 200}) {  // around the end of a block, in one and in pieces
        std::string text(length, 'a');
        MD5Context context;
        MD5Init(context);
        for (std::size_t at = 0; at < length; at += 7)
            MD5Update(context, &text[at], std::min<std::size_t>(length - at, 7));
        std::uint8_t inPieces[16], whole[16];
        MD5Final(inPieces, context);
        md5_calc_64(whole, text.data(), length);
        EXPECT_TRUE(std::equal(whole, whole + 16, inPieces)) << length;
    }
    EXPECT_EQ(md5(std::string(56, 'a')), "3b0c8ac703f828b04c6c197006d17218");
}

TEST(Messages, HaveAHeadAndASignature) {
    clock::set(1'700'000'000);
    const std::string time = Codec::GetDateTime1();
    EXPECT_EQ(time.size(), 14u);
    EXPECT_EQ(Codec::getSendNetMsgLong("101", 2, "海港"), "1010006" + time + "0200海港");

    int shorter = 0;
    for (int i = 0; i < 300; ++i) {  // one digest in sixteen has a zero byte, which ends it
        std::string body = std::to_string(i), message = Codec::getSendNetMsg("117", "B1", body);
        EXPECT_TRUE(message.starts_with(formatText("117%04d%sB100%s", body.size(), time, body)));
        std::size_t unsignedLength = NetMsgHead::size + body.size();
        EXPECT_LE(message.size(), unsignedLength + 16);
        EXPECT_EQ(message.find('\0'), std::string::npos);
        EXPECT_TRUE(Codec::checkMd5Str(message));
        shorter += message.size() < unsignedLength + 16;
        if (message.size() == unsignedLength) continue;
        message.back() ^= 1;
        EXPECT_FALSE(Codec::checkMd5Str(message));
        EXPECT_FALSE(Codec::checkMd5Str(message.substr(0, unsignedLength - 1)));
    }
    EXPECT_GT(shorter, 0);
    EXPECT_FALSE(Codec::checkMd5Str(""));

    NetMsgHead head("1130012" + time + "E4C6twelve bytes");
    EXPECT_EQ(head.prefix, "113");
    EXPECT_EQ(head.bodyLength, 12);
    EXPECT_EQ(head.dateTime, time);
    EXPECT_EQ(head.id, "E4");
    EXPECT_EQ(head.result, "C6");
    EXPECT_EQ(NetMsgHead("1130012").id, "");
    clock::release();
}

TEST(Messages, FlattenDictionariesInTheirOrder) {
    EXPECT_EQ(Codec::getDicStr({{"b", "1"}, {"a", "2"}}, "|*Notify3*|"),
              "b|*Notify3*|1|*Notify3*|a|*Notify3*|2");
    EXPECT_EQ(Codec::getDicStr({}, "|"), "");
}

TEST(Numbers, AreShortOnScreens) {
    const std::pair<int, const char*> cases[] = {{999, "999"},
                                                 {1'000, "1.00K"},
                                                 {1'234, "1.23K"},
                                                 {12'345, "12.3K"},
                                                 {123'456, "123K"},
                                                 {1'234'567, "1.23M"},
                                                 {12'345'678, "12.3M"},
                                                 {123'456'789, "123M"},
                                                 {999'999'999, "999M"},
                                                 {1'234'567'890, "1.23B"},
                                                 {2'147'483'647, "2.14B"},
                                                 {-5'000, "-5000"},
                                                 {1'009'999, "1.00M"},
                                                 {0, "0"}};
    for (auto [number, text] : cases) EXPECT_EQ(Codec::getUINumber(number), text);
    EXPECT_EQ(Codec::getStrFromIntForLen(5, 3), "005");
    EXPECT_EQ(Codec::getStrFromIntForLen(-5, 3), "-05");
    EXPECT_EQ(Codec::getStrFromIntForLen(12'345, 3), "12345");
}

TEST(Words, BannedOnesCutATextAndRefuseAName) {
    const std::string word(BannedWordLib.text(100));
    EXPECT_EQ(Codec::fixString("port 5|8"), "port 5...");
    EXPECT_EQ(Codec::fixString("我们去" + word + "吧|FFFF"), "我们去...");
    EXPECT_EQ(Codec::fixString("Oh Fuck it"), "Oh ...");
    for (std::string harmless :
         {"", "我们明天一起去打岛吧", "Fleet back at 8, see you in port!", "Pffff, HMS Luck"}) {
        EXPECT_EQ(Codec::fixString(harmless), harmless);
        EXPECT_TRUE(Codec::checkString(harmless)) << harmless;
    }
    for (std::string refused : {std::string("a@b"), std::string("*"), std::string("no #1"), "x" + word,
                                std::string("FuckYou"), std::string("FFFF")})
        EXPECT_FALSE(Codec::checkString(refused)) << refused;
}

TEST(Words, ANameCanBeSeen) {
    for (const char* name : {"Nelson", "纳撒尼尔.格兰特", "ÉmileZ", "Σίγμα"})
        EXPECT_TRUE(Codec::mayBeCalled(name));
    for (const char* name :
         {"　　", "Nelson　", "Nel son", "Nelson\u200b", "\u00a0\u00a0\u00a0", "\u3164\u3164"})
        EXPECT_FALSE(Codec::mayBeCalled(name)) << name;
}

TEST(Words, NicknamesAreDrawnFromBothListsAndFitTheirField) {
    for (int language : {1, 2, 3}) {
        std::set<std::string> names;
        for (int i = 0; i < 200; ++i) {
            std::string name = Codec::getRandomNickName(language);
            std::size_t dot = name.find('.');
            ASSERT_TRUE(dot != std::string::npos && dot > 0 && dot + 1 < name.size()) << name;
            EXPECT_TRUE(name.size() >= 6 && utf8Length(name) <= 10) << name;
            EXPECT_EQ(utf8Length(name) == name.size(), language == 3) << name;
            names.insert(name);
        }
        EXPECT_GT(names.size(), 190u);
    }
    for (int i = 0; i < 1000; ++i) {
        double drawn = Codec::getRandom(2, 3);
        EXPECT_TRUE(drawn >= 2 && drawn < 3);
    }
}

TEST(Rows, OfShipsAndIslandsAreFoundByNumber) {
    const std::pair<int, int> ships[] = {
        {1, 0},        {20, 19},      {21, 1595},  {28, 1602},    {10001, 0},    {10035, 19}, {10041, 20},
        {10006, 1595}, {10037, 1602}, {20101, 35}, {27416, 2074}, {31196, 1594}, {0, 0},      {40000, 0}};
    for (auto [id, row] : ships) EXPECT_EQ(Codec::getShipIndexByID(id), row) << id;

    EXPECT_EQ(Codec::getWildlandHave(0, 2), 104);
    EXPECT_EQ(Codec::getWildlandHave(100, 502), 104) << "the islands repeat every hundred cells";
    EXPECT_EQ(Codec::getWildlandHave(1, 4), 432);
    EXPECT_EQ(Codec::getWildlandHave(-1, 2), 0);
    int islands = 0;
    for (int x = 0; x < 100; ++x)
        for (int y = 0; y < 100; ++y) islands += Codec::getWildlandHave(x, y) != 0;
    EXPECT_EQ(islands, WildlandMapLib.rows());
}

TEST(Texts, AgreeWithTheNumberBeforeThem) {
    const std::pair<const char*, const char*> cases[] = {
        {"Spend 1 crystal(s)?", "Spend 1 crystal?"},
        {"Spend 0 crystal(s)?", "Spend 0 crystals?"},
        {"21 crystal(s), 1 more ship(s)", "21 crystals, 1 more ship"},
        {"1.1 second(s), 1K ship(s), 11 day(s)", "1.1 seconds, 1K ships, 11 days"},
        {"1", "1"},
        {"crystal(s)", "crystals"},
    };
    for (auto [written, read] : cases) EXPECT_EQ(agreed(written), read);
}

TEST(Texts, HaveTheMarksOfTheirLanguage) {
    EXPECT_EQ(exclaimed("You can now build a mint", "! "), "You can now build a mint! ");
    EXPECT_EQ(exclaimed("可以建造铸币厂了", "! "), "可以建造铸币厂了！");
}

TEST(ResultCodes, ShareTheirTexts) {
    Stage stage;
    std::ofstream(stage.folder() + "codes.plist")
        << "<plist><dict><key>netretcode_17</key><string>busy</string><key>netretcode_70</key>"
           "<string>fault</string><key>netretcode_A0</key><string>order</string><key>netretcode_C6</key>"
           "<string>new</string><key>netretcode_3</key><string>no answer</string></dict></plist>";
    files::setAssetFolder(stage.folder());
    GameBaseTextLoader::sharedGameBaseTextLoaderWithSetList("codes.plist");
    const std::pair<const char*, const char*> cases[] = {{"89", "busy"},  {"B1", "busy"}, {"95", "fault"},
                                                         {"B5", "order"}, {"C6", "new"},  {"3", "no answer"},
                                                         {"7", ""},       {"", ""}};
    for (auto [code, text] : cases) EXPECT_EQ(Codec::getNetErrorCode(code), text) << code;
}

TEST(GameSound, FollowsThePlayersSwitches) {
    Stage stage;
    auto* player = GameBaseSound::sharedGameBaseSound();
    auto history = [] { return sound::takeHistory(); };
    using testing::ElementsAre, testing::IsEmpty;

    player->gamePlaySoundWithSoundKey("click.mp3", true, true);
    player->gamePlaySoundWithSoundKey("", true, false);
    player->gamePlaySoundWithSoundKey("sea.mp3", true, false);
    EXPECT_THAT(history(), ElementsAre("effect click.mp3", "music sea.mp3 loop"));
    player->setPlaySoundEnabled(false);
    player->setPlayMusicEnabled(false);
    player->gamePlaySoundWithSoundKey("click.mp3", false, true);
    EXPECT_THAT(history(), IsEmpty()) << "a switch alone starts and stops nothing";
    player->gamePlaySoundWithSoundKey("click.mp3", false, true, true);
    player->gamePlaySoundWithSoundKey("war.mp3", true, false);
    EXPECT_THAT(history(), ElementsAre("effect click.mp3", "stop music"));
    player->gameMusicPause();
    player->gameMusicResume();
    EXPECT_THAT(history(), ElementsAre("pause music", "pause effects"));

    EXPECT_EQ(player->setSoundPlayStateWithSoundPlayMode(1, "x"), 2);
    EXPECT_EQ(player->setSoundPlayStateWithSoundPlayMode(2, "x"), 2);
    EXPECT_EQ(player->setSoundPlayStateWithSoundPlayMode(3, "x"), 3);
    player->setPlayMusicEnabled(true);
    EXPECT_EQ(player->setSoundPlayStateWithSoundPlayMode(2, "sea.mp3"), 1);
    EXPECT_EQ(player->getSoundMusiceSystemTypeWithSoundPlayMode(1), 2);
    EXPECT_EQ(player->getSoundMusiceSystemTypeWithSoundPlayMode(7), 1);
    player->gameMusicResume();
    EXPECT_THAT(history(), ElementsAre("stop music", "music sea.mp3 loop", "resume music"));
}
