#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class HashMap;
class InputTextField;
class WaitingPopup;

// Asks for the id that the player's account has in the social network.
class ConnectToUserByTokenPopup : public BaseMessagePopup {
    CLASS()
public:
    ConnectToUserByTokenPopup() { _closePopupOnBackButton = true; }

    bool connectClicked = false;
    Text facebookId;

protected:
    void showImpl() override;
    void popupShown() override;
    void beforeClosePopup() override;

private:
    void init();
    void confirm();

    Ref<InputTextField> _input;
};

// Binds a computer to a game that the player has elsewhere. Only the Harvale edition offers it, and only there;
// anywhere else it completes at once. It never fails.
class ConnectToUserByTokenTask : public AbstractTask {
    CLASS()
public:
    // Offers it in the tutorial and in the settings.
    static void install();
    static void initByRaraClip(Ref<RaraClip> clip);

    void connect();
    // Without a function the task completes when the popup has closed.
    void openSucceedPopup(Function<void()> onCloseFunction = nullptr);
    void openFailedPopup();

protected:
    void executeImpl(Ref<ExecutionContext>) override { connect(); }

private:
    void onIdEntered(Ref<ConnectToUserByTokenPopup> popup);
    void onAnswer(Ref<HashMap> answer, double userId);
    void onFailed();

    Ref<WaitingPopup> _waitingPopup;
};
