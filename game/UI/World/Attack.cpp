/*
 * Puts a question before an attack on another player while the attacker's own peace time still
 * runs, and otherwise goes straight on to the fleet hub.
 */
#include "game/UI/World/Attack.h"

#include "game/UI/Shared/FleetHub.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/World/WorldTargetInfo.h"

void attackFrom(Node* asker) {
    constexpr int kAttackWarning = 81;
    const bool isPlayers = GamePlayerFleet::sharedGamePlayerFleet()->get_m_iPKType() == ToPlayer;
    if (isPlayers && player().secondsLeft(player().playerBufferInfo.get_peaceTime()) > 0)
        askQuestion(asker, kAttackWarning, gameText("attack_warning"), {.z = 95, .tag = 1110});
    else
        openAttack(asker);
}

// The hub opens over the screen in front.
void openAttack(Node* asker) {
    // Keeps a popup alive after it leaves its parent, until the hub has been opened.
    Ref<Node> kept(asker);
    if (dynamic_cast<WorldTargetInfo*>(asker)) asker->removeFromParent();
    openFleetHub(FleetHubMode::Attack);
}
