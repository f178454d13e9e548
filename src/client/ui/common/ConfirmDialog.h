#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

// A button of a dialog. The dialog is closed before the function is called.
class DialogButton : public Object {
    CLASS()
public:
    explicit DialogButton(Text label = nullptr, Function<void()> callback = nullptr)
        : label(std::move(label)), callback(std::move(callback))
    {
    }
    Text label;
    Function<void()> callback;
};

// Asks a question that the player answers with a button.
//
//     ConfirmDialog::showYesNoDialog("Leave the game?", {this, &Room::leave});
class ConfirmDialog : public BaseMessagePopup {
    CLASS()
public:
    // Show a question with these buttons. The last function is also called for the close button and the device's Back
    // key.
    static void showYesNoDialog(Text promptMessage, Function<void()> onYes, Function<void()> onNo = nullptr);
    static void showYesNoCancelDialog(
        Text promptMessage, Function<void()> onYes, Function<void()> onNo, Function<void()> onCancel = nullptr);
    static void showOkDialog(Text promptMessage, Function<void()> onOk = nullptr);
    static void showOkCancelDialog(Text promptMessage, Function<void()> onOk, Function<void()> onCancel = nullptr);

    // Creates a dialog with these buttons, listed from left to right.
    ConfirmDialog(
        Text promptMessage, Ref<List<Ref<DialogButton>>> dialogButtons, Function<void()> closeButtonFunction = nullptr);

    void doRequiredActionAndClosePopup() override;

private:
    void addButtons(const List<Ref<DialogButton>>& dialogButtons);
    void closeWith(const Function<void()>& answer);

    Function<void()> _closeButtonFunction;
};
