#pragma once

// What nearly every screen, popup and row needs.
#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"  // texts, captions, clicks; opening and closing
#include "game/Gameplayerinfo/GamePlayerInfo.h"               // player(): what he has
#include "game/UI/Shared/Err1Bar.h"                           // notices; why a request was not sent
#include "game/UI/Shared/GameScene.h"    // openScreen(), and what lies behind the screens
#include "game/UI/Shared/SceneTags.h"    // where screens stand in the game scene
#include "game/UI/Shared/SelectLayer.h"  // questions
#include "game/core/HelperX.h"           // the log, dates, numbers
#include "game/net/GameSysLoginInfo.h"   // facade(): requests
