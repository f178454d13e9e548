#pragma once

#include "common/tasks/AbstractTask.h"

class FacebookConnectPopup;
class WaitingPopup;

// The places where the player is invited to connect to Facebook or to an Apple account.
class FacebookConnectPopupSource : public Enum {
    CLASS()
public:
    static Constant<FacebookConnectPopupSource> RoomPlayFlow, LobbyLoginFlow, LobbyButton, SettingsButton;
    static Ref<FacebookConnectPopupSource> from(Text name) { return constantNamed<FacebookConnectPopupSource>(name); }
};

// Invites the player to connect to Facebook or to an Apple account, connects, and reports the result. The task
// completes when the last popup has closed, and never fails.
class ConnectToFacebookPopupsFlowTask : public AbstractTask {
    CLASS()
public:
    explicit ConnectToFacebookPopupsFlowTask(Ref<FacebookConnectPopupSource> source) : _source(source) {}

    // Return a task that invites the player to connect, or the default task if it isn't time for an invitation.
    static Ref<ITask> getTaskOnLobbyLoginFlow(Ref<ITask> defaultTask);
    static Ref<ITask> getTaskOnRoomPlayFlow(Ref<ITask> defaultTask);

    // Connects at once, without showing the invitation.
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
