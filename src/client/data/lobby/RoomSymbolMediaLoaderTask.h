#pragma once

#include "common/tasks/AbstractTask.h"

class Container;
class RaraPakAvailabilityTask;
class Room;
class RoomSymbolType;

// Puts a room's logo into a container, with a placeholder while its package is loading. If the package can't be loaded,
// the container stays empty and the task fails.
class RoomSymbolMediaLoaderTask : public AbstractTask {
    CLASS()
public:
    RoomSymbolMediaLoaderTask(Ref<Room> room, Ref<RoomSymbolType> roomSymbolType, Ref<Container> parent);

    PROPERTY Text pakName() const;

    // Cancels the task, which then doesn't dispatch any more signals.
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void showSymbol();
    void onLoadError(Text failure);

    Ref<Room> _room;
    Ref<RoomSymbolType> _roomSymbolType;
    // The container that receives the logo. During loading, this is the placeholder that the task has put into the
    // caller's container.
    Ref<Container> _parent;
    Ref<RaraPakAvailabilityTask> _loadTask;
};
