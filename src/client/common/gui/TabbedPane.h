#pragma once

#include "common/gui/Destroyable.h"

class Container;
class RaraClip;
class SmartButton;

// Shows one of several pages, "tab0", "tab1" and so on, each with its button, "tab0Button". A button with the look
// "#Disabled" wears it while its page is on show; another one vanishes.
class TabbedPane : public Object, public virtual Destroyable {
    CLASS()
public:
    static constexpr int MAX_TABS = 10;

    // Another prefix takes the place of "tab".
    explicit TabbedPane(Ref<Container> component, Text prefix = "tab");

    // Nothing for a tab that is not there.
    void moveToTab(int tabIndex);
    // By the client property "tab_name" of the page.
    void selectTabByName(Text tabName);
    void destroy() override;

private:
    Ref<List<Ref<RaraClip>>> _tabs = make<List<Ref<RaraClip>>>();
    Ref<List<Ref<SmartButton>>> _buttons = make<List<Ref<SmartButton>>>();
};
