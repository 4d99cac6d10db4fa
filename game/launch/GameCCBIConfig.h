#pragma once

#include "engine/base/Shared.h"

// The table of classes that layouts may name, in GameCCBIConfig.cpp.
class GameCCBIConfig {
public:
    static GameCCBIConfig* sharedGameCCBIConfig() { return shared<GameCCBIConfig>(); }
    virtual ~GameCCBIConfig() = default;
    virtual bool init() { return true; }

    // Fills the registry and joins the subjects' questions. Once, at launch, before any layout is read.
    void setCCBIConfig();
};
