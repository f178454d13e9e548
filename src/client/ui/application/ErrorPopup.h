#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

// Tells the player that something failed, with a text from the popup's art. While an error popup is open, further ones
// are not shown, and their callbacks are not called.
class ErrorPopup : public BaseMessagePopup {
    CLASS()
public:
    // The text with which messages about failed writes begin. If a message contains it, the popup says that the
    // device's storage is the problem.
    static constexpr const char* STORAGE_FAILURE = "Write File to Disk Error: ";

    // Tells the player that the login has failed, and shows a button to try again. The callback is called when the
    // popup has closed.
    static void showOnAppLoginError(Text message, bool contactSupportVisible, Function<void()> closeCallback = nullptr);
    static void showOnRoomLoginError(Text message, Function<void()> closeCallback = nullptr);
    static void showOnSpinError(Text message, Function<void()> closeCallback = nullptr);
    static void showOnGeneralError(Text message, Function<void()> closeCallback = nullptr);

    // Calls the function as soon as no error popup is open. Use it to show an error popup whose callback must be
    // called, because a popup that is requested while another one is open is ignored.
    static void whenFree(Function<void()> show);
    PROPERTY static bool isOpen() { return bool(_current); }

    // The frame labels choose the text and the button in the popup's art. The message itself is only shown to
    // developers and test players, and sent to the analysts.
    ErrorPopup(
        Text errorTextFrame, Text closeButtonFrame, Text message = nullptr, Function<void()> closeCallback = nullptr);

    PROPERTY void setCallbackOnCloseClicked(Function<void()> callback)
    {
        _callbackOnCloseClicked = std::move(callback);
    }
    PROPERTY bool contactSupportVisible() const { return _contactSupportVisible; }
    PROPERTY void setContactSupportVisible(bool visible) { _contactSupportVisible = visible; }

protected:
    void showImpl() override;
    void popupShown() override;
    void popupHidden() override;

private:
    static void showUnlessOpen(Ref<ErrorPopup> popup);
    void init();
    void onCloseClicked();
    void onViewErrorClicked();
    void onContactSupportClicked();
    void onCompleted();

    // The error popup that is open or being loaded.
    static inline Ref<ErrorPopup> _current;

    Text _errorTextFrame, _closeButtonFrame, _message;
    Function<void()> _callbackOnCloseClicked;
    bool _contactSupportVisible = false;
};
