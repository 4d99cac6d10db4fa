#include "app/shots/Walker.h"

// The bag, the shops, and what items do for the island.
Chapter itemsChapter() {
    return {
        "items",
        true,
        {
            {"bag", [] { return Walker::enterPort() && Walker::tap("WupinButton"); }},
            {"item-used", [] { return Walker::tapRow("PropsUseButton"); }},
            {"bag-boosts", [] { return Walker::tap("onBackButton1") && Walker::tap("SortButton02"); }},
            {"boost-used", [] { return Walker::tapRow("PropsUseButton"); }},
            {"bag-chests", [] { return Walker::tap("SortButton03"); }},
            {"bag-other", [] { return Walker::tap("SortButton04"); }},
            {"shop", [] { return Walker::tap("Box4Button2"); }},
            {"item-bought", [] { return Walker::tapRow("PropsUseButton"); }},
            {"shop-chests", [] { return Walker::tap("SortButton03"); }},
            {"crystals", [] { return Walker::tap("CloseButton") && Walker::tap("onRechargeButton"); }},
            {"island-state", [] { return Walker::tap("CloseButton") && Walker::tap("onResourcesButton"); }},
            {"island-state-resource", [] { return Walker::tapRow("Boxlist", 1); }},
            {"island-state-boosted", [] { return Walker::tapRow("PropsUseButton"); }},
            {"fleet-state", [] { return Walker::tap("Box4Button3"); }},
            {"limited-shop",
             [] { return Walker::tap("CloseButton") && openScreen("PropsTimeLayer") && Walker::settle(); }},
        }};
}
