#pragma once

#include "ui/rooms/IRoomManager.h"
#include "ui/rooms/load/RemoteAsset.h"

class ITask;
class RoomLoadingStatus;
class TaskSequence;

// The life of a room, whatever its game: it loads the packages, has the subclass build the room, tells that it is
// ready, fetches the less urgent packages a little later, and takes all down again. A room that can't be loaded or
// built ends in an error popup that leads back to the lobby.
class RoomManagerBase : public Object, public virtual IRoomManager {
    CLASS()
public:
    void init(Ref<Room> room, Ref<Context> context) override;
    void loadRoom(Ref<RoomLoginResponse> response) final;
    // Each step runs though another failed. A room that still loads tells nobody that it goes.
    void destroy() final;
    virtual void cancelAssetLoading();

    PROPERTY Ref<Room> room() override { return _room; }
    PROPERTY Ref<Context> context() override { return _context; }
    PROPERTY int roomId() final;
    PROPERTY Text roomUniqueName() final;
    PROPERTY Text roomServiceName() final;
    PROPERTY Text roomAssetName() final;
    // Null before loadRoom().
    PROPERTY Ref<RoomLoadingStatus> loadingStatus() const { return _loadingStatus; }
    PROPERTY int loadingCompleteTime() override { return _loadingCompleteTime; }
    PROPERTY Ref<Signal<int>> roomLoadProgressUpdated() override;
    PROPERTY virtual Ref<Signal<>> roomDestroying() { return _roomDestroying; }
    Text getRoomLogoutStatsString() override { return ""; }

    Ref<Container> getRoomContainer() override { return _roomContainer; }
    PROPERTY Ref<Container> roomContainer() override { return _roomContainer; }
    // Puts the main stage under all else.
    virtual void addToRoomContainer();

    Text getBasePakPath() override;
    Text getPakWithPath(Text fileName) override;
    // The game's own packages.
    virtual Ref<RemoteAssets> getRoomPakUrls() = 0;
    // Those that can come when the player is in the room already.
    virtual Ref<RemoteAssets> getLazyLoadingPakUrls();

protected:
    // ---- What a kind of room supplies, in the order in which it is asked ----
    virtual void beforeLoadRoom(Ref<RoomLoginResponse> response);
    virtual Ref<TaskSequence> createRoomLoadingTask();
    virtual void addCommonAssets(Ref<RemoteAssets> assets) = 0;
    // False when the lazy packages are needed at once.
    PROPERTY virtual bool lazyLoadingAllowed() = 0;
    virtual void addLazyAssetsIfLazyDisabled(Ref<RemoteAssets> assets);
    virtual void addRoomFeatures(Ref<RemoteAssets> assets);
    virtual void addDynamicContentAssets(Ref<RemoteAssets> assets) = 0;
    virtual void addScripts(Ref<RemoteAssets> assets);
    virtual void addRoomDynamicAssets(Ref<RemoteAssets> assets);
    virtual void onRoomAssetsLoadingProgress(Ref<ITask> task);
    // Builds the room of the loaded packages, and calls addToRoomContainer().
    virtual void initializeRoomManagerPostLoad() = 0;
    virtual void downloadLazyAssets();
    // Not for a room that is left while it loads.
    virtual void destroyRoom() {}
    // However the room is left: for what init() has set up.
    virtual void onRoomDestroyed() {}

    // From the first moment of the tear-down.
    UNLISTED bool isDestroyed() const { return _isDestroyed; }
    // A step of the tear-down, which goes on when it fails.
    UNLISTED void destroyStep(const std::function<void()>& step);
    virtual void logDestroyError(Error error);
    void destroyImpl();

    // Of the packages, among the other tasks of the loading.
    int RoomMainAssets_Weight = 6;

private:
    Ref<ITask> createMainLoadTask();
    void startLoading();
    void onRoomLoadingCompleted();
    void onRoomLoadingError(Text failureText);
    void onErrorPopupClosed();
    void buildRoom();
    UNLISTED void onBuildError(const std::exception& error);
    void announceRoom();
    void onRoomAddedToStage();
    void startLazyLoading();
    void onLazyAssetsLoaded();

    Ref<Room> _room;
    Ref<Context> _context;
    Ref<RoomLoginResponse> _loginResponse;
    Ref<RoomLoadingStatus> _loadingStatus;
    Ref<TaskSequence> _loadingTask, _lazyLoadingTask;
    Ref<RemoteAssets> _lazyAssets;
    Ref<Container> _roomContainer;
    Ref<Signal<>> _roomDestroying;
    int _loadingStartTime = 0, _loadingCompleteTime = -1;
    bool _isDestroyed = false, _errorsDuringDestroy = false;
};
