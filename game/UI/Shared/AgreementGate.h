#pragma once

// Waits for the player to accept the agreement.
class AgreementGate {
public:
    virtual ~AgreementGate() = default;
    virtual void goOn() = 0;
};
