#include "localserver/PlayerRecordWriter.h"

#include <algorithm>
#include <span>

#include "game/Gameplayerinfo/GameTime.h"
#include "game/Gameplayerinfo/SectionWidths.h"
#include "game/core/RecordCutter.h"

namespace {

// The items that a player can own, by id.
struct Items {
    int first;
    int last;
};
constexpr Items kItems[] = {{1, 18},      {400, 420},   {501, 513},   {1003, 1006},
                            {2001, 2002}, {2007, 2009}, {2021, 2026}, {2029, 2030}};
constexpr Items kOldItems[] = {{1, 18}, {501, 509}, {1003, 1006}, {2001, 2002}, {2021, 2022}};

std::string field(long long number, int width) {
    long long highest = 1;
    for (int i = 0; i < width; ++i) highest *= 10;
    return zeroPadded(std::clamp(number, -highest / 10 + 1, highest - 1), width);
}

std::string text(std::string_view text, std::size_t width) {
    std::string written(text.substr(0, width));
    written.resize(width, '0');
    return written;
}

std::string listed(int number) { return std::to_string(number) + '|'; }

// The running job of a queue tells its time, the others wait.
std::string job(const ProductionQueueSlot& job, int countWidth, bool isRunning) {
    return field(job.number, 2) + (countWidth ? field(job.count, countWidth) : "") +
           (isRunning ? field(job.seconds, 7) : "");
}

std::string queue(const GamePlayerWorkingInfo::Queue& queue, int countWidth) {
    std::string written;
    for (const ProductionQueueSlot& slot : queue) written += job(slot, countWidth, &slot == &queue.front());
    return written;
}

}  // namespace

std::string PlayerRecordWriter::record() const {
    std::string head = std::string(10, '0') + field(_player.m_iWorldPosX, 3) +
                       field(_player.m_iWorldPosY, 3) + field(_player.m_lUpdateTime, 10) +
                       (_isNew ? '2' : '1') + text(_player.m_strProfession, 1) +
                       text(_player.m_strVipLevel, 1) + field(readNumber(_player.m_strVipValue), 6) +
                       text(_player.m_strFirstRecharge, 1) + nameSlot(_player.m_strNickName, 30);
    return head + buildings() + technologies() + checkPoints() + resources() + '*' + ships() + '*' + jobs() +
           buffs() + items() + commander() + tasks() + gifts() + options() + membership() + counters() +
           prompts();
}

std::string PlayerRecordWriter::buildings() const {
    const GamePlayerBuildingInfo& buildings = _player.playerBuildingInfo;
    std::string written;
    for (int number = 1; number <= GamePlayerBuildingInfo::kBuildings; ++number)
        written += field(buildings.levelOf(number), 2);
    for (int plot = GamePlayerBuildingInfo::kFirstPlot; plot <= GamePlayerBuildingInfo::kLastPlot; ++plot)
        written += buildings.getBuildingType(plot);
    return written;
}

std::string PlayerRecordWriter::technologies() const {
    std::string written;
    for (int number = 1; number <= (_isNew ? 26 : 25); ++number)
        written += field(_player.playerTechnologyInfo.getTechnologyLevelByTechNO(number), 2);
    return written;
}

std::string PlayerRecordWriter::checkPoints() const {
    std::string written;
    for (int number = 1; number <= (_isNew ? 240 : 176); ++number)
        written += _player.playerCheckPoints.getCheckPointStatus(number);
    return text(written, width::kCheckPoints.in(!_isNew));
}

std::string PlayerRecordWriter::resources() const {
    std::string written;
    for (int amount : _player.playerResourcesInfo.amounts) written += listed(amount);
    return written;
}

std::string PlayerRecordWriter::ships() const {
    std::string written;
    for (int index = 1; index <= (_isNew ? 28 : 20); ++index)
        written += listed(_player.playerShipInfo.getShipQuantity(index));
    return written + _player.playerShipInfo.m_C_DefendFleet.getDefendInfo(1);
}

std::string PlayerRecordWriter::jobs() const {
    const GamePlayerWorkingInfo& working = _player.playerWorkingInfo;
    std::string written = text(working.m_strBuildingSlots, 1);
    for (const ProductionQueueSlot& slot : working.buildings) written += job(slot, 0, true);
    written += queue(working.research, 0) + queue(working.items, 2);
    for (int line = 0; line < (_isNew ? 4 : 3); ++line) written += queue(working.shipLines[line], 3);
    return written;
}

std::string PlayerRecordWriter::buffs() const {
    std::string written;
    for (int buff = 0; buff < (_isNew ? 13 : 11); ++buff)
        written += field(_player.playerBufferInfo.seconds[buff], 7);
    return written;
}

std::string PlayerRecordWriter::items() const {
    std::string written;
    for (auto [first, last] : _isNew ? std::span<const Items>(kItems) : std::span<const Items>(kOldItems)) {
        for (int id = first; id <= last; ++id)
            written +=
                field(_player.playerPropInfo.getPropQuantity_By_PropID(id), GamePlayerPropInfo::digitsOf(id));
    }
    return written;
}

std::string PlayerRecordWriter::commander() const {
    const GamePlayerCommanderInfo& commander = _player.playerCommanderInfo;
    std::string written = field(commander.level, 2) + field(commander.experience, _isNew ? 9 : 7) +
                          field(commander.energy, 2) + field(commander.energyTimer, 4) +
                          field(commander.popularityLevel, 2) + field(commander.popularity, 4) +
                          field(commander.maximumBattle, 7) + field(commander.honours, 6);
    written += commander.energyPurchases == 10 ? "A" : field(commander.energyPurchases, 1);
    written += field(commander.leadershipLevel, 2) + field(commander.rank, 2);
    for (int skill : commander.skills) written += field(skill, 2);
    written += field(commander.popularityBought, 1);
    if (!_isNew) return written;
    return written + field(commander.defenceLevel, 2) + field(commander.defencePoints, 2) +
           field(commander.defenceTimer, 4);
}

std::string PlayerRecordWriter::tasks() const {
    const GamePlayerTaskInfo& tasks = _player.playerTaskInfo;
    std::string written;
    for (int line = 1; line <= 15; ++line) written += field(tasks.line(line)->step, 3);
    if (_isNew) written += field(tasks.line(22)->step, 3);
    written += field(tasks.line(16)->step, 3);
    for (int line = 1; line <= 16; ++line) written += field(tasks.line(line)->complete, 1);
    if (_isNew) written += field(tasks.line(22)->complete, 1);
    for (int task : tasks.dailyTasks) written += field(task, 2);
    for (int digit :
         {tasks.dailySlot, tasks.spareDailyFlag, tasks.dailyCount, tasks.dailyMaximum, tasks.completedToday})
        written += field(digit, 1);
    return written + (tasks.refreshRounds == 10 ? "A" : field(tasks.refreshRounds, 1)) +
           field(tasks.limit, 5);
}

std::string PlayerRecordWriter::gifts() const {
    const GamePlayerGiftInfo& gifts = _player.playerGiftInfo;
    return field(gifts.loginReward, 1) + field(gifts.freeDraws, 1) + field(gifts.paidDraws, 1) +
           field(gifts.fourth, 1);
}

std::string PlayerRecordWriter::options() const {
    const GamePlayerConfigInfo& options = _player.m_C_PlayerConfigInfo;
    return field(options.get_m_iAttack_Notification(), 1) +
           field(options.get_m_iComplete_Building_Notification(), 1) +
           field(options.get_m_iEnergy_Full_Notification(), 1) +
           field(options.get_m_iAutoStayHere_For_Open_Mining(), 1) +
           field(options.get_m_iAutoSupplyShips(), 1);
}

std::string PlayerRecordWriter::membership() const {
    const GamePlayerUnionInfo& membership = _player.m_C_PlayerUnionInfo;
    std::string written = text(membership.get_UnionID(), 4) + GameTime().GetDateTime();
    for (int times : {membership.get_metalDonateTimes(), membership.get_oilDonateTimes(),
                      membership.get_siliconDonateTimes(), membership.get_uraniumDonateTimes(),
                      membership.get_moneyDonateTimes(), membership.get_m_iChallengingTimes()})
        written += field(times, 1);
    std::string applications;
    if (membership.getApply_UnionIDs(applications) == 0)
        written += text(applications, 20);
    else
        for (int stage = 1; stage <= 20; ++stage) written += field(membership.get_EliteGiftFlag(stage), 1);
    return written + text(membership.get_UnionNickName(), 20);
}

std::string PlayerRecordWriter::counters() const {
    std::string written;
    for (int number = 1; _isNew && number <= 30; ++number)
        written += _player.m_c_PlayerConters.counter(number);
    return written;
}

std::string PlayerRecordWriter::prompts() const {
    std::size_t count = std::min<std::size_t>(_player.m_strMsgBuffer.size() / 3, 99);
    return field(count, 2) + _player.m_strMsgBuffer.substr(0, 3 * count);
}

std::string PlayerRecordWriter::fleets(const GamePlayerShipInfoPK& fleets) const {
    std::string written = _isNew ? "N" : "";
    for (int index = 1; index <= (_isNew ? 28 : 20); ++index)
        written += listed(fleets.getPKShipQuantity(index));
    written += listed(fleets.m_iFleetCount);
    for (const GamePlayerFleet& fleet : fleets.fleets()) written += fleet.getFleetInfo() + '$';
    return written;
}
