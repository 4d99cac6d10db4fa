#pragma once

// What the confirm dialog asks of the screens that it may stand on; each answers for itself.

// Waits for the player to accept the agreement.
class AgreementGate {
public:
    virtual ~AgreementGate() = default;
    virtual void goOn() = 0;
};

class SocialList {
public:
    virtual ~SocialList() = default;
    virtual void RefreshSocialInfo(int kind) = 0;
};

class MailBox {
public:
    virtual ~MailBox() = default;
    virtual void forgetMail(int tab) = 0;
};
