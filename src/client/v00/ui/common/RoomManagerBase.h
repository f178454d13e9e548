#pragma once

#include "ui/rooms/IRoomManager.h"
#include "ui/rooms/load/RemoteAsset.h"

class ITask;
class RoomLoadingStatus;
class TaskSequence;

// Manages a room from loading to destruction, whatever its game: loads the packages, lets the subclass build the room,
// announces that it is ready, loads the less urgent packages a little later, and finally destroys everything. If a room
// can't be loaded or built, an error popup leads back to the lobby.
class RoomManagerBase : public Object, public virtual IRoomManager {
    CLASS()
public:
    void init(Ref<Room> room, Ref<Context> context) override;
    void loadRoom(Ref<RoomLoginResponse> response) final;
    // Destroys the room step by step, and continues when a step fails. If the room is still loading, no signal
    // announces its end.
    void destroy() final;
    virtual void cancelAssetLoading();

    PROPERTY Ref<Room> room() override { return _room; }
    PROPERTY Ref<Context> context() override { return _context; }
    PROPERTY int roomId() final;
    PROPERTY Text roomUniqueName() final;
    PROPERTY Text roomServiceName() final;
    PROPERTY Text roomAssetName() final;
    // The progress of loading the room. Null before loadRoom() is called.
    PROPERTY Ref<RoomLoadingStatus> loadingStatus() const { return _loadingStatus; }
    PROPERTY int loadingCompleteTime() override { return _loadingCompleteTime; }
    PROPERTY Ref<Signal<int>> roomLoadProgressUpdated() override;
    PROPERTY virtual Ref<Signal<>> roomDestroying() { return _roomDestroying; }
    Text getRoomLogoutStatsString() override { return ""; }

    Ref<Container> getRoomContainer() override { return _roomContainer; }
    PROPERTY Ref<Container> roomContainer() override { return _roomContainer; }
    // Adds the main stage to the room's container, below everything else.
    virtual void addToRoomContainer();

    Text getBasePakPath() override;
    Text getPakWithPath(Text fileName) override;
    // The packages of the game itself, which must be loaded before the room opens.
    virtual Ref<RemoteAssets> getRoomPakUrls() = 0;
    // The packages that can be loaded after the player has entered the room.
    virtual Ref<RemoteAssets> getLazyLoadingPakUrls();

protected:
    // ---- Functions that subclasses implement or override, in the order in which they are called ----
    virtual void beforeLoadRoom(Ref<RoomLoginResponse> response);
    virtual Ref<TaskSequence> createRoomLoadingTask();
    virtual void addCommonAssets(Ref<RemoteAssets> assets) = 0;
    // Returns false if the packages of getLazyLoadingPakUrls() must be loaded before the room opens, too.
    PROPERTY virtual bool lazyLoadingAllowed() = 0;
    virtual void addLazyAssetsIfLazyDisabled(Ref<RemoteAssets> assets);
    virtual void addRoomFeatures(Ref<RemoteAssets> assets);
    virtual void addDynamicContentAssets(Ref<RemoteAssets> assets) = 0;
    virtual void addScripts(Ref<RemoteAssets> assets);
    virtual void addRoomDynamicAssets(Ref<RemoteAssets> assets);
    virtual void onRoomAssetsLoadingProgress(Ref<ITask> task);
    // Builds the room from the loaded packages, and calls addToRoomContainer().
    virtual void initializeRoomManagerPostLoad() = 0;
    virtual void downloadLazyAssets();
    // Destroys what initializeRoomManagerPostLoad() has built. Not called if the player leaves while the room is still
    // loading.
    virtual void destroyRoom() {}
    // Undoes what init() has set up. Called whenever the room is destroyed, even if it was still loading.
    virtual void onRoomDestroyed() {}

    // Returns true as soon as the room has begun to be destroyed.
    UNLISTED bool isDestroyed() const { return _isDestroyed; }
    // Runs one step of the room's destruction. If the step fails, the error is logged and the destruction continues.
    UNLISTED void destroyStep(const std::function<void()>& step);
    virtual void logDestroyError(Error error);
    void destroyImpl();

    // How much loading the room's packages counts in the displayed progress, relative to the other tasks.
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
