#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

// Asks the player whether to try again when the network has failed. Its art is installed with the application, so that
// it needs no network itself.
class RetryQuestion : public BaseMessagePopup {
    CLASS()
public:
    // Lets retry sessions ask it from now on.
    static void install();

    explicit RetryQuestion(bool withCancel = false);

protected:
    void showImpl() override;
    bool ignoreHideAllPopupsRequest() override { return true; }

private:
    void init();
    void onRetryClicked();
    void onGone();

    const bool _withCancel;
    // However it is closed, there is an answer: to give up, if that is possible.
    bool _retries;
    bool _wasAsked = false;
};
