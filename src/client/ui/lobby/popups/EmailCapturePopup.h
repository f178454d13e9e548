#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class GenericData;
class InputTextField;
class SmartButton;
class TaskSequence;
class UpdateEmailRequest;
class WaitingPopup;

// Asks players for their e-mail address now and then if it isn't known, and pays coins for it.
class EmailCapturePopup : public BaseMessagePopup {
    CLASS()
public:
    EmailCapturePopup() { _closePopupOnBackButton = true; }
    bool wantsToStart(Ref<ExecutionContext> context) override;
    // Sends the text in the field to the server, if it is an e-mail address.
    void onTextEntered();
    static bool isEmailAddress(Text text);
    void doRequiredActionAndClosePopup() override;

protected:
    void showImpl() override;
    void popupShown() override;
    void popupHidden() override;

private:
    bool isMissingEmail();
    bool isTimeToShowPopup();
    bool isEnabled();
    Text cookieName();

    void init();
    void keyUpEventHandler(Ref<KeyEvent> event);
    void onSubmitButtonClicked();
    bool validateText(Text email);
    void tryAgain();
    void sendDataToServer(Text email);
    // Hides the popup and shows a waiting message until the server has responded.
    void setWaiting(bool isWaiting);
    void setInputShown(bool isShown);
    void onUpdateEmailFailed();
    void onUpdateEmailResponse(Ref<GenericData> response);

    void showNextMessage();
    void onShowThanksComplete();
    void onPlayButtonClicked();
    void sendCoinsToUserBalance();
    void payOut(bool isShown);
    void onComplete();
    void onCloseClicked();

    Ref<SmartButton> _closeButton, _submitButton, _playButton;
    Ref<InputTextField> _input;
    Ref<DisplayObject> _thanksMessage, _tryAgainNotification;
    Ref<RaraClip> _coinsAward;
    Ref<WaitingPopup> _waitingPopup;
    Ref<ITask> _animation;
    // Coins that the server has paid, but that the popup hasn't added to the player's balance yet.
    double _bonusCoins = 0;
    // The request with the e-mail address, for which the server pays coins.
    Ref<UpdateEmailRequest> _request;
};
