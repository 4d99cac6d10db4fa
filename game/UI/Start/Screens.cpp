/*
 * Maps the names of the start screens' layouts to the factories that create their nodes. A row
 * names its class through layer or node; those with an empty node<> have no class of their own
 * here. The table has static storage, so the rows returned by startScreens stay valid after the
 * call.
 */
#include "game/UI/Shared/Subjects.h"
#include "game/UI/Start/CountsListLayer.h"
#include "game/UI/Start/HomeLayer.h"
#include "game/UI/Start/NewplayLayer.h"
#include "game/UI/Start/ServiceListLayer.h"
#include "game/UI/Start/SetIdLayer.h"
#include "game/UI/Start/UserAgreement.h"

namespace {

// One to a line, so that changes of several people keep apart.
// clang-format off
constexpr ScreenRow kScreens[] = {
    {"HomeLayer", layer<HomeLayer>},
    {"SetIdLayer", node<SetIdLayer>},
    {"ServiceListLayer", layer<ServiceListLayer>},
    {"Service0Layer", node<Service0Layer>},
    {"NewplayLayer", node<NewplayLayer>},
    {"UserAgreement", layer<UserAgreement>},
    {"AgreementTxt", node<AgreementTxt>},
    {"HomeTitle", node<>},
    {"HomeStar", node<>},
    {"HomeSpaceShip", node<>},
    {"HomeLayerAni", node<>},
    {"CountsListLayer", layer<CountsListLayer>},
    {"UserAccountPiece", node<UserAccountPiece>},
};
// clang-format on

}  // namespace

ScreenRows startScreens() { return kScreens; }
