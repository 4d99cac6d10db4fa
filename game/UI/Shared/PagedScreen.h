#pragma once

// A screen with tabs, which may open at another than the first: openScreen("PropsSceneLayer", {.page = 2}).
class PagedScreen {
public:
    virtual ~PagedScreen() = default;
    virtual void showPage(int page) = 0;
};
