#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

// Tells the player that something failed, in the words that the art has for it. While one is open, others are not
// shown, and their callbacks not called.
class ErrorPopup : public BaseMessagePopup {
    CLASS()
public:
    // A message that has this in it is shown as a matter of the device's storage, whatever failed by it.
    static constexpr const char* STORAGE_FAILURE = "Write File to Disk Error: ";

    // With a button to try again, which calls back.
    static void showOnAppLoginError(Text message, bool contactSupportVisible, Function<void()> closeCallback = nullptr);
    static void showOnRoomLoginError(Text message, Function<void()> closeCallback = nullptr);
    static void showOnSpinError(Text message, Function<void()> closeCallback = nullptr);
    static void showOnGeneralError(Text message, Function<void()> closeCallback = nullptr);

    // Calls the function when none is open: for one that must not be passed over, as only its callback leads on.
    static void whenFree(Function<void()> show);
    PROPERTY static bool isOpen() { return bool(_current); }

    // The labels choose the text and the button. The message is for developers, test players and the analysts.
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

    // The one that is open or loading.
    static inline Ref<ErrorPopup> _current;

    Text _errorTextFrame, _closeButtonFrame, _message;
    Function<void()> _callbackOnCloseClicked;
    bool _contactSupportVisible = false;
};
