#pragma once

#include "gameBase/popups/BaseMessagePopup.h"
#include "gameBase/popups/IWaitingMessage.h"

class SmartButton;

// Asks the player to wait while a popup loads or the server answers.
//
//     auto waiting = make<WaitingPopup>();
//     waiting->show();
//     call->execute();        // its callback calls waiting->close()
class WaitingPopup : public BaseMessagePopup, public virtual IWaitingMessage {
    CLASS()
public:
    // The player can close the popup after showCloseAfterInMs milliseconds, or never if that is -1. If no package has
    // the clip popupLinkage, a general one is shown.
    explicit WaitingPopup(int showCloseAfterInMs = -1, Text popupLinkage = nullptr);

    // Returns whether a loaded package contains the clip of this popup. If not, developers see a notification.
    bool isAvailable();
    // Returns whether the player has closed the popup.
    bool wasCanceled() const { return _wasCanceled; }
    // Closes the popup. The function is called when it has disappeared, even if something else closed it before.
    void close(Function<void()> whenGone = nullptr);

    void showMessage() override;
    void hideMessage() override;
    PROPERTY Ref<Signal<>> cancelSignal() override { return _cancelSignal; }

protected:
    void popupHidden() override;

private:
    void onCanceled();
    void showCloseButton();

    bool _wasCanceled = false;
    Ref<SmartButton> closeButton;
    unsigned _timeout = 0;
    int _showCloseAfterInMs;
    Text _popupLinkage;
    Ref<Signal<>> _cancelSignal = make<Signal<>>();
};
