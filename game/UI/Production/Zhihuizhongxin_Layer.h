#pragma once

#include "game/UI/Production/BuildingLayer.h"

// The command centre, the mint, the research centre and the warehouses.
class Zhihuizhongxin_Layer : public BuildingLayer {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void BuildRefresh() override;
    void catchUp() override;
    void RefreshLayer(int tab) override;
    void yjylist(float elapsed);  // the technologies anew

    void Box3Button1(Node* sender, int event);
    void Box3Button2(Node* sender, int event);
    void Box3Close(Node* sender, int event) { close(sender, event); }

private:
    void makeSecondPage();
    void addTechnology(int number, int index);

    Ref<RowList> _technologies;
    bool _isSecondPageMade = false;
};

// What the command centre explains.
class ZhzxShuoming : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override { layout.member("lbl_1", lbl_1); }
    void onNodeLoaded() override;

private:
    Member<Label> lbl_1;
};
