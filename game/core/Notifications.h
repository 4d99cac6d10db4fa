#pragma once

// The names of the notifications that cross the borders of the game's layers: who posts them, what they bring
// and who listens.
namespace notification {

// Short connections, to the protocol facade: "0", or the code of the failure.
inline constexpr const char* shortSuccess = "_GameShortSocket_Ret_Success";
inline constexpr const char* shortFailure = "_GameShortSocket_Ret_Fail";

// The long connection, to the chat logic: "0", a whole message, or the code of the failure.
inline constexpr const char* longConnected = "_GameLongSocket_Con_Success";
inline constexpr const char* longMessage = "_GameLongSocket_Ret_Success";
inline constexpr const char* longFailure = "_GameLongSocket_Ret_Fail";

// The phone. A typed text goes from its Java side to the text input, which adds it to the short results, and
// on to the facade: four characters that tell the input, then the text. The facade passes it on to the screen
// that asked, under inputPrefix and those four characters.
inline constexpr const char* inputTyped = "_GameInputUICallBack";
inline constexpr const char* inputValue = "_GameInputUIReturnValue";
inline constexpr const char* inputPrefix = "_NetNotify_Input_";
inline constexpr const char* backKey = "_Game_Androind_BackKey_Tap";  // nothing; the facade leaves the game

// The application, to screens with something unsaved: the game goes to the background, and may end there.
inline constexpr const char* goesAway = "_Game_Goes_Away";

// The channel SDK, to the facade: a result code, or two texts joined by "|".
inline constexpr const char* channelAction = "_ChannelSDK_Notify_ActionResult";
inline constexpr const char* channelPayment = "_ChannelSDK_Notify_Payment";
inline constexpr const char* channelCallback = "_Game_Android_ChannelSDK_Callback";

// The chat logic, to the chat window: what the player was about to say has changed.
inline constexpr const char* chatDraft = "_GameChat_Draft";

// The facade, to the first scene: replies and errors as dictionaries, commands for the wait lock as texts.
inline constexpr const char* homeReply = "_NetNotify_HomeLayer_Ret";
inline constexpr const char* homeError = "_NetNotify_HomeLayer_Error";
inline constexpr const char* homeLock = "_NetNotify_HomeLayer_ShowLockLayer";

// The facade, to the lists of servers: the area, for an error the code or the area.
inline constexpr const char* serverList = "_NetNotify_ServiceLayer";
inline constexpr const char* serverListError = "_NetNotify_ServiceLayer_ERR";

// The facade, to the main scene: replies and errors as dictionaries; prompts, the guide and commands for the
// wait lock as texts. A prompt waits for its turn, a "now" prompt shows at once.
inline constexpr const char* mainReply = "_NetNotify_MainMapLayer_all_Ret";
inline constexpr const char* mainError = "_NetNotify_MainMapLayer_all_Error";
inline constexpr const char* mainPrompt = "_NetNotify_MainMapLayer_all_Msg";
inline constexpr const char* mainPromptNow = "_NetNotify_MainMapLayer_all_Msg_Now";
inline constexpr const char* mainGuide = "_NetNotify_MainMapLayer_all_showGuide_Now";
inline constexpr const char* mainLock = "_NetNotify_MainMapLayer_ShowLockLayer";

// The facade, to the world map: replies as dictionaries, errors as the code alone.
inline constexpr const char* worldReply = "_NetNotify_WorldMapLayer_Ret";
inline constexpr const char* worldError = "_NetNotify_WorldMapLayer_Error";

// The pieces of an animated battle, to the show around them: the node whose timeline is over.
inline constexpr const char* fightAttackOver = "_GameShipPK_ATKAniOverNotify";
inline constexpr const char* fightDefenceOver = "_GameShipPK_DEFAniOverNotify";
inline constexpr const char* fightNumberOver = "_GameShipPK_PKStateAniOverNotify";
inline constexpr const char* fightSceneOver = "_GameShipPK_CutscenesAniOverNotify";
inline constexpr const char* fightShipOver = "_GameShipPK_ShipAniOverNotify";
inline constexpr const char* fightLossOver = "_GameShipPK_ShipDieAniOverNotify";

}  // namespace notification
