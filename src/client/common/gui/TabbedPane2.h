#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;
class SmartButton;

// The content of one tab in a TabbedPane2.
class ITabContent : public virtual Destroyable {
    INTERFACE()
    virtual void beforeShow() = 0;
    virtual void afterHidden() = 0;
    // The clip that shows the content. It is read after beforeShow() was called.
    PROPERTY virtual Ref<RaraClip> component() = 0;
    virtual void tabShown() = 0;
};

// Shows one of several pages that are created by code. The page is placed in the child "tabsContainer". Each tab has a
// button, "tab0Button" and so on, which is hidden while its page is shown; a clip "tab0", if there is one, is shown in
// its place.
//
//     auto tabs = make<TabbedPane2>(popup);
//     tabs->addTabContent(inbox);
//     tabs->addTabContent(gifts);
//     tabs->moveToInitialTab();
class TabbedPane2 : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit TabbedPane2(Ref<RaraClip> component, Text prefix = "tab");

    // Adds the content of the next tab. Contents must be added in the order of the tabs.
    void addTabContent(Ref<ITabContent> tabContent);
    // Shows the tab with the index in the client property "initialTabIndex", or the first one.
    void moveToInitialTab();
    // Shows the tab with this index, or does nothing if it doesn't exist. Moving to the current tab hides it and shows
    // it again.
    void moveToTab(int tabIndex);
    // Destroys the pane and the contents of all tabs.
    void destroy() override;

private:
    Ref<ITabContent> shownContent() const;
    void hideContent();
    void showContent(Ref<ITabContent> content);

    Ref<RaraClip> _component;
    Ref<RaraClip> _tabsContainer;
    // Counts the calls of moveToTab(), to notice when one happens during another.
    int _moves = 0;
    Ref<List<Ref<SmartButton>>> _buttons = make<List<Ref<SmartButton>>>();
    // The clips "tab0", "tab1" and so on; null for those that don't exist.
    Ref<List<Ref<RaraClip>>> _tabs = make<List<Ref<RaraClip>>>();
    Ref<List<Ref<ITabContent>>> _contents = make<List<Ref<ITabContent>>>();
};
