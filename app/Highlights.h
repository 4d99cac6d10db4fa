#pragma once

#include <optional>

#include "app/Words.h"
#include "game/UI/Main/Guide1.h"
#include "game/UI/Main/Guide2.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Shared/Err1Bar.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/net/GameSysLoginInfo.h"

// Until the game has come up: whoever is new goes without his guide, which tells that there was one.
inline bool leaveOutGuide() {
    if (facade().m_iGuideStep >= guide::kOver) return false;
    facade().m_iGuideStep = guide::kOver;
    return true;
}

// How somebody plays who reads nothing: he taps what the guide points at, takes notice of notices and says no
// to every question.

template <class T>
const T* findShown(const Node& tree) {
    if (!tree.isVisible()) return nullptr;
    for (const Ref<Node>& child : tree.children())
        if (const T* found = findShown<T>(*child)) return found;
    const T* found = dynamic_cast<const T*>(&tree);
    return found && !tree.children().empty() ? found : nullptr;
}

// Where he taps next; nothing while the game is busy or the guide waits.
inline std::optional<Point> highlight(MainMapLayer_all& game) {
    if (facade().isPlayerWaiting() || game.getChildByTag(kLockTagNet)) return {};
    const Control* target = nullptr;
    if (auto* question = findShown<SelectLayer>(game))
        target = Control::byTapName(const_cast<SelectLayer&>(*question), "QuitButton");
    else if (auto* notice = findShown<Err1Bar>(game))
        target = Control::byTapName(const_cast<Err1Bar&>(*notice), "ErrButton1");
    else if (auto* guide = game.childByTag<Guide2>(kTagGuide2); guide && guide->isReady())
        target = guide->tapButton();
    if (!target) return {};
    return middleOf(*target);
}

// The step that the guide is at: 0 for its first card, 99 once it is over.
inline int guideStepOf(const MainMapLayer_all& game) {
    if (game.getChildByTag(kTagGuide1)) return 0;
    auto* guide = game.childByTag<Guide2>(kTagGuide2);
    return guide && guide->step > 0 ? guide->step : guide::kOver;
}
