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

// Contains the screen that the player sees: the lobby, the room loader or a room. Leads the player from one to the
// next, and informs the server.
class TandivoGameControllerBase : public Container, public virtual ITandivoGameController {
    CLASS()
public:
    // How much of the splash screen's progress bar is filled when the login response has arrived, and when the first
    // room begins to load, if the game begins in a room instead of the lobby.
    static constexpr double PROGRESS_UNTIL_LOGIN_RESPONSE = 0.25;
    static constexpr double PROGRESS_UNTIL_ROOM_LOGIN_IN_STRAIGHT_TO_ROOM_MODE = 0.85;

    TandivoGameControllerBase();
    // Starts the game. Called when the controller has been added to the stage.
    virtual void afterAdded(bool firstTimeInit) = 0;

    // ---- Entering a room ----
    // Enters a room from the lobby, from another room or during an exit. All requests for a room end here. While the
    // room loader is shown, further requests are ignored. If the room can't be entered, the player returns to the
    // lobby.
    virtual void onRoomLoginRequest(Ref<Room> room);
    virtual void loginToRoom(double roomId);
    // Enters the room, unless the player has left it in the meantime. The request is null if the response came with the
    // application login.
    virtual void onRoomLoginMessageResponse(Ref<RoomLoginResponse> response, Ref<RoomLoginRequest> request = nullptr);
    // The context of the room that the player is in or about to enter; otherwise null.
    PROPERTY Ref<RoomContextBag> roomContextBag() const { return _roomContextBag; }

    // ---- Returning to the lobby ----
    // Leaves the room. Only BackToLobbyHelper calls this function, and decides what happens after the exit.
    void performExitToLobby() override;

    void openInviteFriendsPopup() override;
    void beforeApplicationRestart() override;
    Text getDeviceModel() override { return nullptr; }

    // The packages that are downloaded in the background as soon as the player can play.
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
    // Shows the first screen: the lobby, or the room in which a new player begins.
    virtual void initApplicationView();
    // Logs how long the player had to wait for the first screen. Does so only once.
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

    // The tasks that lead to the next screen. A restart cancels them.
    Ref<TaskSequence> _transition;
    Ref<RoomContextBag> _roomContextBag;
    // When the login to the application and to the room began, as returned by Clock::milliseconds().
    int _loginStartTime = 0, _roomLoginStartTime = 0;
    // Identifies the application login in messages to the server.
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
    // Called when the login to a room has failed. Shows an error popup, then leaves the room loader.
    void onRoomLoginFailed(Text message);
    void onRoomErrorClosed();
    void enterRoom(Ref<RoomLoginResponse> response, Ref<RoomLoginRequest> request);
    void logRoomVisible();

    void openRoomLoader(Ref<Room> room);

    Ref<TaskSequence> createExitTasks();
    Ref<ITask> finishExit();
    void returnToLobbyUnlessEnteringRoom();
    void retryExitToLobby();
    void showBackToLobbySplash();
    void removeBackToLobbySplash();
    void destroyCurrentView();
    void destroyRoomManager();
    void onExitError(Text failureText);
    void setBarsVisible(bool visible);

    // The login request that the server hasn't answered yet. Responses to other requests are ignored.
    Ref<RoomLoginRequest> _roomLoginRequest;
    // Whether there is a lobby to return to. This is so from the first screen until the game restarts.
    bool _hasFirstScreen = false;
};
