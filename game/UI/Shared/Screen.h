#pragma once

// What nearly every screen, popup and row needs: its .cpp includes this. GameBaseUI.h shows how it goes on.
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"  // texts, captions, clicks; opening and closing
#include "game/Gameplayerinfo/GamePlayerInfo.h"               // player(): what he has
#include "game/UI/Shared/AskQuestion.h"                       // questions
#include "game/UI/Shared/GameScene.h"    // openScreen(), and what lies behind the screens
#include "game/UI/Shared/Rows.h"         // rows of things, their jobs and buttons
#include "game/UI/Shared/SceneTags.h"    // where screens stand in the game scene
#include "game/UI/Shared/ScreenFrame.h"  // title and foot of a full screen; closing it
#include "game/UI/Shared/ShowNotice.h"   // notices; why a request was not sent
#include "game/core/HelperX.h"           // the log, dates, numbers
#include "game/net/GameSysLoginInfo.h"   // facade(): requests
