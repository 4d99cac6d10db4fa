#include "localserver/Remarks.h"

#include <span>
#include <vector>

#include "engine/base/Text.h"
#include "localserver/Neighbours.h"
#include "localserver/Realm.h"
#include "localserver/Tongue.h"

namespace {

// Beginners learn from them: what they say about the game is true.
constexpr Words kRemarks[] = {
    {"大家好！今天风平浪静。", "大家好！今天風平浪靜。", "Ahoy, everybody! Calm sea today."},
    {"战列舰克航母，航母克巡洋舰，巡洋舰克潜艇，潜艇克战列舰。",
     "戰列艦剋航母，航母剋巡洋艦，巡洋艦剋潛艇，潛艇剋戰列艦。",
     "Battleships hunt carriers, carriers hunt cruisers, cruisers hunt submarines, submarines hunt "
     "battleships."},
    {"仓库要早点升级，里面的东西谁也抢不走。", "倉庫要早點升級，裡面的東西誰也搶不走。",
     "Build your warehouse early. What it keeps nobody can carry off."},
    {"三颗星！一艘船都没损失。", "三顆星！一艘船都沒損失。", "Three stars, and not one ship lost!"},
    {"新来的船长，先去2级的野岛，守军很少。", "新來的船長，先去2級的野島，守軍很少。",
     "New here? Try wild islands of level 2 first. They have few defenders."},
    {"睡觉前记得布置防守舰队。别问我怎么知道的。", "睡覺前記得布置防守艦隊。別問我怎麼知道的。",
     "Set up your defence before you go to sleep. Ask me how I know."},
    {"灯塔那边有鲸鱼，你们看见了吗？", "燈塔那邊有鯨魚，你們看見了嗎？",
     "There is a whale off the lighthouse. Has anybody else seen it?"},
    {"受损的战舰没有沉，修一修又能出海。", "受損的戰艦沒有沉，修一修又能出海。",
     "Damaged ships are not lost. Repair them and they sail again."},
    {"一攻击别人，和平护盾就没了……", "一攻擊別人，和平護盾就沒了……",
     "Attack somebody and your peace shield is gone. Now I know."},
    {"满载而归！", "滿載而歸！", "Home again, loaded to the deck!"},
    {"采矿的舰队别停太久，会有人盯上的。", "採礦的艦隊別停太久，會有人盯上的。",
     "Do not leave your miners out for too long. Somebody stronger will come by."},
    {"祝大家一路顺风。", "祝大家一路順風。", "Fair winds to all of you."},
};

constexpr Words kAnswers[] = {
    {"你好，船长！我正在掌舵，晚点聊。", "你好，船長！我正在掌舵，晚點聊。",
     "Ahoy, captain! I am at the wheel. Talk later?"},
    {"哈哈，一路顺风！", "哈哈，一路順風！", "Ha! Fair winds to you."},
    {"我在海上，给我写信吧。", "我在海上，給我寫信吧。", "I am at sea. Write me a letter!"},
    {"说得对。", "說得對。", "You may be right there."},
};

constexpr Words kReplies[] = {
    {"谢谢来信！这边一切都好，有空来我的港口坐坐。", "謝謝來信！這邊一切都好，有空來我的港口坐坐。",
     "Thank you for your letter! All is well here. My port is open for you."},
    {"收到你的信很高兴。海上见！", "收到你的信很高興。海上見！",
     "It was good to hear from you. See you at sea!"},
    {"最近忙着修船，不多写了。保重！", "最近忙著修船，不多寫了。保重！",
     "I am busy with repairs, so this is short. Take care!"},
};

// Stays the same for a neighbour.
std::size_t numberOf(const Island& neighbour) { return readLong(neighbour.id); }

std::string_view pick(std::span<const Words> words, const Island& neighbour, long long now) {
    return said(words[(numberOf(neighbour) + now / 60) % words.size()]);
}

}  // namespace

Remark remarkAt(const Realm& realm, long long count) {
    std::vector<const Island*> neighbours;
    for (const auto& [id, island] : realm.islands)
        if (isNeighbour(island)) neighbours.push_back(&island);
    if (neighbours.empty()) return {};
    constexpr int kStep = 37;  // so that they take turns out of their order
    return {neighbours[count * kStep % neighbours.size()], said(kRemarks[count % std::size(kRemarks)])};
}

bool isAwake(const Island& neighbour, long long now) {
    return isNeighbour(neighbour) && (now / 3600 + numberOf(neighbour)) % 24 < 16;
}

std::string_view answerOf(const Island& neighbour, long long now) { return pick(kAnswers, neighbour, now); }
std::string_view replyOf(const Island& neighbour, long long now) { return pick(kReplies, neighbour, now); }
