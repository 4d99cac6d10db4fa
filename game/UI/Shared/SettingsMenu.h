#pragma once

// The settings menu: a page over it has done its work.
class SettingsMenu {
public:
    virtual ~SettingsMenu() = default;
    virtual void syssetRefresh() = 0;
};
