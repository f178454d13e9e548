#pragma once

#include "platform/display/Container.h"

class Room;
class RoomsLoaderMainStage;

// Shows the screen between the lobby and a room, for one room after the other.
class RoomsLoaderHandler : public Object {
    CLASS()
public:
    // Calls back with the room's id when the loader covers the screen, and the room can be entered.
    virtual void initAndAdd(Ref<Container> parent, Ref<Room> room, Function<void(double)> loadRoom);
    void onLoadProgressUpdated(int percent);
    // Calls back at once when there is no loader.
    virtual void playOutro(Function<void()> completed);
    // At any moment: nobody is called back afterwards.
    virtual void dispose();

    bool isInitialized() const { return bool(_mainStage); }
    PROPERTY Ref<RoomsLoaderMainStage> roomLoaderMainStage() const { return _mainStage; }

private:
    void onIntroCompleted();
    void onLoadingRoom();

    Ref<Room> _room;
    Function<void(double)> _loadRoom;
    Ref<RoomsLoaderMainStage> _mainStage;
    // Of the room that loads.
    Ref<Signal<int>> _progress;
};
