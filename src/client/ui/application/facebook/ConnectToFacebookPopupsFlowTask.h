#pragma once

#include "common/tasks/AbstractTask.h"

class FacebookConnectPopup;
class WaitingPopup;

// Where the player is invited to connect.
class FacebookConnectPopupSource : public Enum {
    CLASS()
public:
    static Constant<FacebookConnectPopupSource> RoomPlayFlow, LobbyLoginFlow, LobbyButton, SettingsButton;
    static Ref<FacebookConnectPopupSource> from(Text name) { return constantNamed<FacebookConnectPopupSource>(name); }
};

// Invites the player to connect to the social network or to the phone's account, connects, and tells how that went. It
// completes when the last popup has closed, and never fails.
class ConnectToFacebookPopupsFlowTask : public AbstractTask {
    CLASS()
public:
    explicit ConnectToFacebookPopupsFlowTask(Ref<FacebookConnectPopupSource> source) : _source(source) {}

    // The default task when it is not due.
    static Ref<ITask> getTaskOnLobbyLoginFlow(Ref<ITask> defaultTask);
    static Ref<ITask> getTaskOnRoomPlayFlow(Ref<ITask> defaultTask);

    // Without the invitation.
    void connectToFacebook();
    void openFacebookSucceedPopup() { openSucceedPopup(false); }
    void openFacebookFailedPopup() { openFailedPopup(false); }
    void openAppleSucceedPopup() { openSucceedPopup(true); }
    void openAppleFailedPopup() { openFailedPopup(true); }

protected:
    void executeImpl(Ref<ExecutionContext>) override { invite(); }

private:
    void invite();
    void onChosen(Ref<FacebookConnectPopup> invitation);
    void onConnectToFacebookCompletedImpl(bool succeed);
    void signInToApple();
    void startWaiting();
    void stopWaiting(Function<void()> next);
    void openSucceedPopup(bool isApple);
    void openFailedPopup(bool isApple);

    const Ref<FacebookConnectPopupSource> _source;
    Ref<WaitingPopup> _waitingPopup;
};
