#pragma once

#include <initializer_list>
#include <string_view>

// Result codes with which the server refuses; the texts under "netretcode_" and the code tell the player.
namespace refusal {

constexpr const char* kResources = "01";
constexpr const char* kNotReady = "03";  // something else is to be built, researched or reached first
constexpr const char* kNoFreePlace = "06";
constexpr const char* kNoSuchJob = "11";
constexpr const char* kCrystals = "12";  // brings the resources
constexpr const char* kNotNow = "17";
constexpr const char* kTaskChanged = "25";  // it is not the one that the client knows
constexpr const char* kUncollected = "2A";  // a finished daily task is to be collected first
constexpr const char* kNotSaved = "70";
constexpr const char* kUnreadable = "A1";
constexpr const char* kWrongAccount = "A3";  // no such name, or another password
constexpr const char* kNameTaken = "A4";
constexpr const char* kLeadership = "44";  // more ships in a place of a fleet than it allows
constexpr const char* kShips = "38";       // not all of them are at home
constexpr const char* kCode = "42";        // no such gift or invitation
constexpr const char* kName = "B5";        // too short, too long or with forbidden words
constexpr const char* kNoRole = "C6";
constexpr const char* kNoSuchLetter = "C7";
constexpr const char* kNobody = "C8";          // no player of this name
constexpr const char* kMovedAway = "CA";       // no island at this place any more
constexpr const char* kAlly = "CB";            // is not attacked
constexpr const char* kAtPeace = "CC";         // nor is who has a peace shield
constexpr const char* kPlaceTaken = "CD";      // where an island was to move
constexpr const char* kSigns = "CJ";           // a text holds signs that end a field
constexpr const char* kTooMany = "07";         // for now
constexpr const char* kNoticesChanged = "CK";  // brings the list
constexpr const char* kOver = "CL";
constexpr const char* kTaken = "D1";
constexpr const char* kNoItem = "23";
constexpr const char* kAllianceName = "E0";
constexpr const char* kNoAlliance = "E1";  // none of this name
constexpr const char* kFoundingPrice = "E2";
constexpr const char* kIsMember = "E3";
constexpr const char* kNoMember = "E4";  // any more
constexpr const char* kThreeApplications = "E5";
constexpr const char* kDuty = "E6";  // does not allow it
constexpr const char* kAllianceFull = "E7";
constexpr const char* kHasApplied = "E8";
constexpr const char* kHasNotApplied = "E9";
constexpr const char* kNoApplication = "EA";    // any more; brings the others
constexpr const char* kTechnologyWaits = "EB";  // for the alliance to rise
constexpr const char* kHasLeft = "EC";          // the alliance, of which he was a member
constexpr const char* kStageStands = "EG";      // its box is still shut
constexpr const char* kBoxIsOpen = "EH";
constexpr const char* kStageBeaten = "EJ";
constexpr const char* kFightsOver = "EK";  // for today

// Some refusals bring the whole player record, so that the client sees what the server sees: the two disagree
// about what has ended or been collected. These are the requests and the codes.
using Texts = std::initializer_list<std::string_view>;
inline const Texts kProductionIds = {"30", "31", "32", "33", "34", "36", "40", "41",
                                     "42", "50", "51", "52", "60", "61", "62"};
inline const Texts kProductionCodes = {kResources, kNotReady, kNoFreePlace, kNoSuchJob};
inline const Texts kTaskIds = {"A1", "A2", "A3"}, kTaskCodes = {kTaskChanged, "26", "27", kUncollected};
inline const Texts kCheckPointIds = {"D2"}, kCheckPointCodes = {"29", "31", kShips};

}  // namespace refusal
