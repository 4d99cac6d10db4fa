#pragma once

#include <string_view>

class Realm;
struct Alliance;

// A member has earned points for one of the alliance's technologies, or for its own level, 0.
void addPoints(Realm& realm, Alliance& alliance, int technology, int points, std::string_view member);
