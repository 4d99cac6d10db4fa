#pragma once

// The campaign's map, a view of its own.
class StageMap {
public:
    virtual ~StageMap() = default;
    // From the check points of an island. False when the islands show already.
    virtual bool backToIslands() = 0;
};
