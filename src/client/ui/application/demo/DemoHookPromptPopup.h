#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class InputTextField;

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
