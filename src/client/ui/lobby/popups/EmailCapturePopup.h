#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class GenericData;
class InputTextField;
class SmartButton;
class TaskSequence;
class UpdateEmailRequest;
class WaitingPopup;

// Asks a player whose e-mail address is not known for it, now and then, and pays him coins for it.
class EmailCapturePopup : public BaseMessagePopup {
    CLASS()
public:
    EmailCapturePopup() { _closePopupOnBackButton = true; }
    bool wantsToStart(Ref<ExecutionContext> context) override;
    // Sends what stands in the field, if that is an address.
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
    // The popup is hidden meanwhile.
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
    // Which the server has paid, and the player's balance here lacks.
    double _bonusCoins = 0;
    // It has earned them.
    Ref<UpdateEmailRequest> _request;
};
