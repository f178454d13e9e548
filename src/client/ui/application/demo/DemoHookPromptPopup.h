#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class InputTextField;

// Lets a tester type the symbols that the next spin should show.
class DemoHookPromptPopup : public BaseMessagePopup {
    CLASS()
public:
    DemoHookPromptPopup(Text lastText, Text currentResult);
    // What the tester has typed. Empty if the popup was closed without confirming.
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
