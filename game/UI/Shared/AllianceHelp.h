#pragma once

#include <string>
#include <string_view>

// The popup that explains, as the alliance's technologies use it: InformationLayer, 0 for the alliance itself.
class AllianceHelp {
public:
    virtual ~AllianceHelp() = default;
    // A technology: its level, and what the next one takes.
    virtual void explainTechnology(int number, std::string_view nameKey, int level, int maxLevel,
                                   std::string_view descriptionKey, const std::string& nextValue) = 0;
    virtual void RefreshAllianceInfo() = 0;  // how donations work
};
