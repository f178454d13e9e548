#pragma once

#include "common/gui/Destroyable.h"

class Container;
class RaraClip;
class SmartButton;

// Shows one of several pages. They are children named "tab0", "tab1" and so on, and each has a button, "tab0Button" and
// so on. The button of the current page is disabled if it has the label "#Disabled", else it is hidden.
class TabbedPane : public Object, public virtual Destroyable {
    CLASS()
public:
    static constexpr int MAX_TABS = 10;

    // `prefix` replaces "tab" in the names of the pages and buttons, such as "tab0" and "tab0Button".
    explicit TabbedPane(Ref<Container> component, Text prefix = "tab");

    // Shows the page with this index. Does nothing if there is none.
    void moveToTab(int tabIndex);
    // Shows the page whose client property "tab_name" has this value.
    void selectTabByName(Text tabName);
    void destroy() override;

private:
    Ref<List<Ref<RaraClip>>> _tabs = make<List<Ref<RaraClip>>>();
    Ref<List<Ref<SmartButton>>> _buttons = make<List<Ref<SmartButton>>>();
};
