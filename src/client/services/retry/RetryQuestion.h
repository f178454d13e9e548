#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

// Asks the player whether to try again when the network has failed. Its artwork is installed with the application, so
// it doesn't need the network.
class RetryQuestion : public BaseMessagePopup {
    CLASS()
public:
    // Makes retry sessions ask the player with this popup.
    static void install();

    explicit RetryQuestion(bool withCancel = false);

protected:
    void showImpl() override;
    bool ignoreHideAllPopupsRequest() override { return true; }

private:
    void init();
    void onRetryClicked();
    void onWithdrawn();
    void onGone();

    const bool _withCancel;
    // The player's answer. If the popup closes without a click on the retry button, the answer is to cancel, if that is
    // possible.
    bool _retries;
    bool _wasAsked = false;
    // Id of the timer that passes the answer on after the popup has closed.
    unsigned _answering = 0;
};
