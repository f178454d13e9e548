#pragma once

#include "platform/display/Container.h"
#include "ui/application/TandivoGameController.h"

class Context;
class ITask;
class ITopBarView;
class LobbyPm;
class LocalizationPm;
class OrvixRPCError;
class Room;
class RoomContextBag;
class RoomLoginRequest;
class RoomLoginResponse;
class RoomsLoaderHandler;
class SelvinaLobbyManager;
class TaskSequence;
class UserPm;

// In it stand the lobby, the room loader and the rooms, one at a time. It leads the player from one to the next, and
// lets the server know.
class TandivoGameControllerBase : public Container, public virtual ITandivoGameController {
    CLASS()
public:
    // Of the bar that shows how far the start is. The rest is the loading of the first room.
    static constexpr double PROGRESS_UNTIL_LOGIN_RESPONSE = 0.25;
    static constexpr double PROGRESS_UNTIL_ROOM_LOGIN_IN_STRAIGHT_TO_ROOM_MODE = 0.85;

    TandivoGameControllerBase();
    // It stands on the stage now.
    virtual void afterAdded(bool firstTimeInit) = 0;

    // ---- Into a room ----
    // From the lobby, from another room or during an exit. All requests for a room end here. Only one room is entered
    // at a time: while the room loader is shown, others are ignored. If the room can't be entered, the lobby follows.
    virtual void onRoomLoginRequest(Ref<Room> room);
    virtual void loginToRoom(double roomId);
    // Without a request, the answer came with the application login.
    virtual void onRoomLoginMessageResponse(Ref<RoomLoginResponse> response, Ref<RoomLoginRequest> request = nullptr);
    // Of the room that the player is in, or goes to; else null.
    PROPERTY Ref<RoomContextBag> roomContextBag() const { return _roomContextBag; }

    // ---- And back ----
    // As BackToLobbyHelper says, which alone calls it.
    void performExitToLobby() override;

    void openInviteFriendsPopup() override;
    void beforeApplicationRestart() override;
    Text getDeviceModel() override { return nullptr; }

    // What is downloaded in the background as soon as the player has something to play with.
    static Ref<List<Text>> getDefaultLazyLoadAssets();

protected:
    PROPERTY virtual Ref<ITopBarView> topBarView() = 0;
    PROPERTY virtual Ref<SelvinaLobbyManager> lobbyView() = 0;

    ON_INIT virtual void init();
    ON_DESTROY virtual void destroyByContext();

    // ---- The start ----
    virtual void initRetryManager();
    virtual void initLanguage() {}
    virtual void initBeeper();
    virtual void initSignals();
    virtual void connectToFacebookQuietly() {}
    // The lobby, or the room that a new player begins in.
    virtual void initApplicationView();
    // Tells how long the player had to wait; once.
    virtual void logApplicationVisible();

    virtual Ref<RoomContextBag> createRoomContextBag(Ref<Room> room);
    virtual void onRoomReadyForView();
    virtual void onLoaderRoomHidden();
    virtual void logExitRoom();
    virtual void destroyRoom();
    virtual void flushCacheLruData() {}
    virtual void reShowLobby();

    INJECT Ref<Context> ctx;
    INJECT Ref<LobbyPm> lobbyPm;
    INJECT Ref<UserPm> userPm;
    INJECT Ref<LocalizationPm> localizationPm;
    INJECT Ref<ITopBarView> _topBarView;
    INJECT Function<void(Ref<Object>)> dispatchMessage;

    // The way to the next screen. A restart ends it.
    Ref<TaskSequence> _underWay;
    Ref<RoomContextBag> _roomContextBag;
    // In milliseconds of Clock.
    int _loginStartTime = 0, _roomLoginStartTime = 0;
    // By which the server knows the application login.
    Text _loginCorrelationId;
    Ref<TaskSequence> _lazyAssetsTask;
    bool _downloadingLazyAssets = false;
    bool _loggedApplicationVisible = false;
    Ref<RoomsLoaderHandler> _roomLoaderHandler;

private:
    void showFirstScreen();
    void loginStraightToRoom();
    void onRoomLoadProgressOfStart(int percentage);
    void downloadLazyAssetsOnlyOnce();
    void downloadLazyAssets();

    void createRoom(Ref<Room> room);
    void requestRoomLogin(Ref<Room> room);
    void callRoomLogin(Text facade, Ref<RoomLoginRequest> request);
    bool onLoginToRoomError(Ref<OrvixRPCError> error);
    // Tells the player, and leads out of the loader.
    void onRoomLoginFailed(Text message);
    void onRoomErrorClosed();
    void enterRoom(Ref<RoomLoginResponse> response, Ref<RoomLoginRequest> request);
    void logRoomVisible();

    void openRoomLoader(Ref<Room> room);

    Ref<TaskSequence> createExitTasks();
    Ref<ITask> finishExit();
    void returnToLobbyFromNowhere();
    void retryExitToLobby();
    void showBackToLobbySplash();
    void removeBackToLobbySplash();
    void destroyCurrentView();
    void destroyRoomManager();
    void onExitError(Text failureText);
    void setBarsVisible(bool visible);

    // Which the server has not answered yet. An answer to another one comes too late.
    Ref<RoomLoginRequest> _roomLoginRequest;
    // Before the first screen there is no lobby to go back to.
    bool _hasFirstScreen = false;
};
