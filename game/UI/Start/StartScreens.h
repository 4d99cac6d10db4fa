#pragma once

#include <string>
#include <string_view>

#include "engine/scene/Node.h"

// What the screens around the login share. Tags are those of the login scene's screen unless said otherwise.
constexpr int kTagLoginBox = 99;
constexpr int kTagAgreementQuestion = 176;
constexpr int kTagServerList = 555;
constexpr int kTagAccountList = 557;
constexpr int kTagNewRole = 888;

// A server's name as it is shown: without its state digit, 30 bytes at most.
std::string shownServerName(std::string_view name);
// The name of the server that a login goes to; empty while none is chosen.
std::string chosenServerName();

void openAccountList(Node* screen);

// A name or a password that the server takes has at least so many bytes.
constexpr std::size_t kShortestLogin = 6;

// The children with these tags leave to the side, before their popup closes.
void slideOut(Node& popup, int firstTag, int lastTag, float way);
constexpr float kSlideSeconds = 0.2f;
