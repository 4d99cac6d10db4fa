#pragma once

#include <array>
#include <string_view>

// What a level of a building or of a technology costs: metal, oil, silicon, uranium, money.
using Costs = std::array<int, 5>;

// What the player owns of the six resources. Diamonds are what screens call crystals.
class GamePlayerResourcesInfo {
public:
    enum Resource { Metal, Oil, Silicon, Uranium, Money, Diamonds };

    int init() { return 1; }
    void cleanSharedResourcesInfo() { *this = {}; }

    int getResourcesInfoFromNetString(std::string_view record);

    int getmetalNumber() const { return amounts[Metal]; }
    int getoilNumber() const { return amounts[Oil]; }
    int getsiliconNumber() const { return amounts[Silicon]; }
    int geturaniumNumber() const { return amounts[Uranium]; }
    int getmoneyNumber() const { return amounts[Money]; }
    int getdiamondNumber() const { return amounts[Diamonds]; }
    void setmetalNumber(int number) { amounts[Metal] = number; }
    void setoilNumber(int number) { amounts[Oil] = number; }
    void setsiliconNumber(int number) { amounts[Silicon] = number; }
    void seturaniumNumber(int number) { amounts[Uranium] = number; }
    void setmoneyNumber(int number) { amounts[Money] = number; }
    void setdiamondNumber(int number) { amounts[Diamonds] = number; }

    // Numbers may be negative. The answer is the new amount.
    int addmetalNumber(int number) { return add(Metal, number); }
    int addoilNumber(int number) { return add(Oil, number); }
    int addsiliconNumber(int number) { return add(Silicon, number); }
    int adduraniumNumber(int number) { return add(Uranium, number); }
    int addMoney(int number) { return add(Money, number); }
    int addDiamond(int number) { return add(Diamonds, number); }
    // -1 when the player has less.
    int subtractingMoney(int number) { return subtract(Money, number); }
    int subtractingDiamond(int number) { return subtract(Diamonds, number); }

    // 0 when the player can pay for it, else 1. Nothing is taken.
    int useResourcesWithBuilding(const Costs& costs) const { return isShort(costs); }
    int useResourcesWithTechnology(const Costs& costs) const { return isShort(costs); }

    std::array<int, 6> amounts{5000, 5000, 5000, 5000, 5000, 50};

    bool operator==(const GamePlayerResourcesInfo&) const = default;

private:
    int add(Resource resource, int number);
    int subtract(Resource resource, int number);
    bool isShort(const Costs& costs) const;
};
