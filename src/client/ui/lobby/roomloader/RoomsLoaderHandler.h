#pragma once

#include "platform/display/Container.h"

class Room;
class RoomsLoaderMainStage;

// Shows the room loader, which is the screen between the lobby and a room. It is used for one room after the other.
class RoomsLoaderHandler : public Object {
    CLASS()
public:
    // Shows the room loader. Calls loadRoom with the room's id as soon as the loader covers the screen and the room can
    // be entered.
    virtual void initAndAdd(Ref<Container> parent, Ref<Room> room, Function<void(double)> loadRoom);
    void onLoadProgressUpdated(int percent);
    // Plays the closing animation, then calls the function. Calls it at once if there is no loader.
    virtual void playOutro(Function<void()> completed);
    // Removes the room loader. Can be called at any time. No callbacks are called afterwards.
    virtual void dispose();

    bool isInitialized() const { return bool(_mainStage); }
    PROPERTY Ref<RoomsLoaderMainStage> roomLoaderMainStage() const { return _mainStage; }

private:
    void onIntroCompleted();
    void onLoadingRoom();

    Ref<Room> _room;
    Function<void(double)> _loadRoom;
    Ref<RoomsLoaderMainStage> _mainStage;
    // The progress of the room that is loading.
    Ref<Signal<int>> _progress;
};
