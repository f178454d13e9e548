#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class DemoHook;
class DemoHookManagerNew;
class InputTextField;
class ScrollPane;
class SmartButton;

// One row of the window.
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

// Lists the hooks that fit where the tester is, in a corner beside the running game.
class DemoHookPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit DemoHookPopup(Ref<DemoHookManagerNew> manager);

    void buildDemoHooksModel();
    void scrollUp() { scrollBy(DemoHookEntry::getHeight()); }
    void scrollDown() { scrollBy(-DemoHookEntry::getHeight()); }

    // Scripts change them at the hook.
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

// Asks for a result of the reels, written by hand.
class DemoHookPromptPopup : public BaseMessagePopup {
    CLASS()
public:
    DemoHookPromptPopup(Text lastText, Text currentResult);
    // Empty unless the tester has confirmed it.
    Text written() const { return _written; }

    Ref<InputTextField> txtHook;

protected:
    void popupShown() override;
    void beforeClosePopup() override;

private:
    void onKeyDown(Ref<KeyEvent> event);
    void confirm();
    void takeCurrentResult();

    const Text _currentResult;
    Text _written = "";
};
