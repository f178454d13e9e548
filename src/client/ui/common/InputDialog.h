#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class InputTextField;

// Asks for a line of text. Only developers and test players see the dialog, unless setDevUserLimited(false) is called.
class InputDialog : public BaseMessagePopup {
    CLASS()
public:
    // Shows the dialog. Its clear button replaces the text in the field by `clearedText`.
    static Ref<InputDialog> showDialog(Text prompt, Text initialValue, Function<void(Text)> onApprove = nullptr,
        AnyFunction onCancel = nullptr, Text clearedText = "");
    // Shows the dialog with a keyboard for numbers, and otherwise works like showDialog().
    static Ref<InputDialog> showDialogNumeric(Text prompt, Text initialValue, Function<void(Text)> onApprove = nullptr,
        AnyFunction onCancel = nullptr, Text clearedText = "");

    InputDialog(Text promptMessage, Text initialValue, Function<void(Text)> onApprove, AnyFunction onCancel,
        Text clearedText = "");

    PROPERTY bool devUserLimited() const { return _devUserLimited; }
    PROPERTY void setDevUserLimited(bool limited) { _devUserLimited = limited; }
    void onOkClicked();

protected:
    void showImpl() override;
    void popupShown() override;

private:
    void onCancelClicked();
    void onClearClicked(const Text& clearedText);
    void onFieldKeyUp(Ref<KeyEvent> event);

    Ref<InputTextField> _txtInput;
    Function<void(Text)> _onApprove;
    AnyFunction _onCancel;
    bool _devUserLimited = true;
};
