#pragma once

#include "common/gui/Destroyable.h"
#include "gameBase/popups/BaseMessagePopup.h"

class DemoHook;
class DemoHookManagerNew;
class ScrollPane;
class SmartButton;

// One row of the DemoHookPopup.
class DemoHookEntry : public Object, public virtual Destroyable {
    CLASS()
public:
    static double getHeight() { return 84; }

    explicit DemoHookEntry(Ref<DemoHook> hook);
    void destroy() override;

    const Ref<RaraClip> component;
    const Ref<Signal<Ref<DemoHook>>> clicked = make<Signal<Ref<DemoHook>>>();

private:
    Ref<SmartButton> _button;
};

// Lists the hooks that are useful on the current screen, in a corner beside the running game. Hooks are testers' tools
// and forced spin results.
class DemoHookPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit DemoHookPopup(Ref<DemoHookManagerNew> manager);

    void buildDemoHooksModel();
    void scrollUp() { scrollBy(DemoHookEntry::getHeight()); }
    void scrollDown() { scrollBy(-DemoHookEntry::getHeight()); }

    // The hooks to list. Scripts can change them when "DemoHookPopup.buildDemoHooksModel" is notified.
    Ref<List<Ref<DemoHook>>> demoHooks;

protected:
    void showImpl() override;
    bool shouldInstallDimmer() override { return false; }
    std::optional<Point> computePopupLocation() override { return Point{}; }
    void popupHidden() override;

private:
    void init();
    void buildList();
    void connectButtons();
    void showAlternateNow();
    void scrollBy(double distance);

    const Ref<DemoHookManagerNew> _manager;
    Ref<ScrollPane> _scrollPane;
    std::vector<Ref<DemoHookEntry>> _entries;
};
