#pragma once

#include "common/tasks/AbstractTask.h"

class Container;
class RaraPakAvailabilityTask;
class Room;
class RoomSymbolType;

// Puts a room's logo into a container: at once if its package is on the GPU, else after a sign of waiting. When the
// package can't be loaded it ends with that error, and the container is left empty.
class RoomSymbolMediaLoaderTask : public AbstractTask {
    CLASS()
public:
    RoomSymbolMediaLoaderTask(Ref<Room> room, Ref<RoomSymbolType> roomSymbolType, Ref<Container> parent);

    PROPERTY Text pakName() const;

    // It then never ends.
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void showSymbol();
    void onLoadError(Text failure);

    Ref<Room> _room;
    Ref<RoomSymbolType> _roomSymbolType;
    // The caller's; while the package loads, the placeholder in it.
    Ref<Container> _parent;
    Ref<RaraPakAvailabilityTask> _loadTask;
};
