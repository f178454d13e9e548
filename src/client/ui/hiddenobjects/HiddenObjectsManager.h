#pragma once

#include "common/gui/Destroyable.h"
#include "runtime/Geometry.h"
#include "ui/hiddenobjects/HiddenObjectsObjectOnScreenTask.h"

class HiddenObjectsMiniGameData;
class RaraClip;
class TaskExecutionQueue;

// A part of the scenery where a hidden object can appear. Its child "hiddenObjectsMarker" marks the place.
class HiddenObjectsContainer : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit HiddenObjectsContainer(Ref<RaraClip> component) : component(std::move(component)) {}
    void init();
    // Removes the container's clip from the stage.
    void destroy() override;

    const Ref<RaraClip> component;
    Point markerPoint;
    // The name of a child of the hidden object. The object is placed so that this child is at `markerPoint`.
    Text markerTypeToAdd;
    const Ref<Signal<Ref<HiddenObjectsContainer>>> removedFromStageSignal = make<Signal<Ref<HiddenObjectsContainer>>>();

private:
    void onRemovedFromStage();
};

// Reveals hidden objects, one at a time. They appear at clips that have announced themselves with the shared signal
// "HiddenObjects.readyToBeContainer".
class HiddenObjectsManager : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<HiddenObjectsManager> instance;

    // Reveals a hidden object as soon as the earlier ones are gone. Does nothing if no clip on the screen can contain
    // it.
    void enqueueRevealTask(Ref<HiddenObjectsMiniGameData> data);
    // Returns a task that reveals the object in a container, which is chosen at random. Returns null if there is no
    // container.
    Ref<HiddenObjectsObjectOnScreenTask> createHiddenObjectTask(Ref<HiddenObjectsMiniGameData> data);

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext();
    void onReadyToBeContainer(Ref<RaraClip> clip);
    void forget(Ref<HiddenObjectsContainer> container) { _containers->remove(container); }

    const Ref<List<Ref<HiddenObjectsContainer>>> _containers = make<List<Ref<HiddenObjectsContainer>>>();
    Ref<TaskExecutionQueue> _queue;
};
