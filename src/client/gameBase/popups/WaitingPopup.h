#pragma once

#include "gameBase/popups/BaseMessagePopup.h"
#include "gameBase/popups/IWaitingMessage.h"

class SmartButton;

// Asks the player to wait: for a popup that loads, or for an answer of the server.
//
//     auto waiting = make<WaitingPopup>();
//     waiting->show();
//     call->execute();        // whose answer calls waiting->close()
class WaitingPopup : public BaseMessagePopup, public virtual IWaitingMessage {
    CLASS()
public:
    // The player can close it after that time in milliseconds; never with -1. Without a package that has the given
    // clip it shows the one for all.
    explicit WaitingPopup(int showCloseAfterInMs = -1, Text popupLinkage = nullptr);

    // Whether a package has its clip. Developers are told when not.
    bool isAvailable();
    // Whether the player has closed it.
    bool wasCanceled() const { return _wasCanceled; }
    // The function is called when it is gone, also if something else has closed it meanwhile.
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
