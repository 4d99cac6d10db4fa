#pragma once

#include <string>

#include "engine/draw/Label.h"
#include "engine/widget/ControlButton.h"
#include "game/UI/Start/ListPanel.h"

// The list of servers of a region. On the login scene a tapped row is where the next login goes; in the game
// it leads back to the login scene.
class ServiceListLayer : public ListPanel {
public:
    bool init() override;
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void servidelist(const Payload& region);  // the list has come
    void chosen();                            // a row has made its server the current one

    void onService1Button(Node* sender, int event);
    void onService2Button(Node* sender, int event);

private:
    void showRegion(const char* name, const char* region);

    Member<Label> _serviceName;
};

// One server.
class Service0Layer : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void setServerInfo(const std::string& name, char state, int index);
    void onService0Button(Node* sender, int event);

private:
    int _index = 0;
    Member<Label> _name, _state;
};
