#pragma once

#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tabs.h"
#include "game/UI/Shared/PagedScreen.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/RowList.h"

class PropsPiece;

// The items: what the player owns, and the shop. Each page shows all of them or those of one kind.
class PropsSceneLayer : public GameBaseUILayer, public PagedScreen, public ReplyListener {
public:
    // The last one leads to the chart that moves islands; the id of any other item leads to that.
    enum Page { Bag = 1, Shop = 2, ShopWithFrame = 3 };

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void showPage(int number) override;
    void playerChanged(const ServerReply& reply) override;

    void RefreshLayer();
    void setPropsContenOffset(bool leads) { scrollToRow11 = leads; }
    void RefreshBundleHaveValue();
    void RefreshMarketHaveValue();

    void Box4Button1(Node* sender, int event);
    void Box4Button2(Node* sender, int event);
    void SortButton01(Node*, int) { sortBy(1); }
    void SortButton02(Node*, int) { sortBy(2); }
    void SortButton03(Node*, int) { sortBy(3); }
    void SortButton04(Node*, int) { sortBy(4); }
    void CloseButton(Node* sender, int event);

    int page = Bag;

protected:
    static constexpr int kTagShopRows = 5100;  // and the place in the shop, from 1

    // What a row of the shop stands for.
    struct Entry {
        int item = 0;  // as PropsPiece wants it
        int use = 0;
        int discount = 0;
        int tag = 0;
    };
    // Of the present page and kind, 0 for all.
    virtual std::vector<Entry> entries(int kind) const;
    virtual const char* emptyKey(int kind) const;
    void fill(RowList::Shows shows);

    Tabs _pages, _kinds;
    bool scrollToRow11 = false;  // where the chart stands that moves islands

private:
    void sortBy(int tab);
    void leadToWanted();
    RowList* list() const { return (page == Bag ? _bag : _shop).get(); }

    Ref<RowList> _bag, _shop;
    int _kindOf[2] = {1, 1};  // the chosen kind of each page
    int _wanted = 0;          // any other item to which the shop leads
};
