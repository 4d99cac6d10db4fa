#pragma once

// Tags by which nodes are found again under the scenes and shared by many screens. A screen's own tags stand
// in its header. Tags may repeat under other parents with another meaning.
constexpr int kTagMainScene = 9999999;  // the root of the game scene
constexpr int kTagHomeLayer = 100000;   // the root of the login scene

// Wait locks on either scene.
constexpr int kLockTagNet = 999999;       // a request is in flight
constexpr int kLockTagRecharge = 999998;  // a payment is running
constexpr int kLockTagSwitch = 999997;    // a screen is being built
constexpr int kLockTagTap = 999989;       // a tile of the world map was tapped

constexpr int kTagNotice = 103;         // the notice popup, on whatever screen shows it
constexpr int kTagGemShop = 7777;       // on the main scene
constexpr int kTagShopCurtain = 97777;  // the curtain behind purchase panels
constexpr int kTagListCurtain = 19900;  // the curtain behind the server and account lists
constexpr int kTagHighlight = 3001;     // the frame or arrow that marks a thing
