#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;
class SmartButton;

// What a tab of a TabbedPane2 shows.
class ITabContent : public virtual Destroyable {
    INTERFACE()
    virtual void beforeShow() = 0;
    virtual void afterHidden() = 0;
    // Read after beforeShow().
    PROPERTY virtual Ref<RaraClip> component() = 0;
    virtual void tabShown() = 0;
};

// Tabs whose pages are made by code, and stand in the child "tabsContainer" while they are on show. A clip "tab0" is
// how the chosen tab looks; its button vanishes.
//
//     auto tabs = make<TabbedPane2>(popup);
//     tabs->addTabContent(inbox);
//     tabs->addTabContent(gifts);
//     tabs->moveToInitialTab();
class TabbedPane2 : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit TabbedPane2(Ref<RaraClip> component, Text prefix = "tab");

    // In the order of the tabs.
    void addTabContent(Ref<ITabContent> tabContent);
    // The one that the client property "initialTabIndex" names, else the first.
    void moveToInitialTab();
    // Ignores a tab that doesn't exist. Moving to the current tab hides it and shows it again.
    void moveToTab(int tabIndex);
    // The contents too.
    void destroy() override;

private:
    Ref<ITabContent> shownContent() const;
    void hideContent();
    void showContent(Ref<ITabContent> content);

    Ref<RaraClip> _component;
    Ref<RaraClip> _tabsContainer;
    // Counts the calls of moveToTab().
    int _moves = 0;
    Ref<List<Ref<SmartButton>>> _buttons = make<List<Ref<SmartButton>>>();
    // Null where a tab has none.
    Ref<List<Ref<RaraClip>>> _tabs = make<List<Ref<RaraClip>>>();
    Ref<List<Ref<ITabContent>>> _contents = make<List<Ref<ITabContent>>>();
};
