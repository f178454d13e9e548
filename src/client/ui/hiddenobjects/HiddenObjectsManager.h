#pragma once

#include "common/gui/Destroyable.h"
#include "runtime/Geometry.h"
#include "ui/hiddenobjects/HiddenObjectsObjectOnScreenTask.h"

class HiddenObjectsMiniGameData;
class RaraClip;
class TaskExecutionQueue;

// A piece of the scenery at which an object can show itself. Its child "hiddenObjectsMarker" says where.
class HiddenObjectsContainer : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit HiddenObjectsContainer(Ref<RaraClip> component) : component(std::move(component)) {}
    void init();
    // Its clip goes with it.
    void destroy() override;

    const Ref<RaraClip> component;
    Point markerPoint;
    // The child of the object that lands on that point.
    Text markerTypeToAdd;
    const Ref<Signal<Ref<HiddenObjectsContainer>>> removedFromStageSignal = make<Signal<Ref<HiddenObjectsContainer>>>();

private:
    void onRemovedFromStage();
};

// Knows the clips that have offered themselves by the shared signal "HiddenObjects.readyToBeContainer", and reveals
// objects at them, one at a time.
class HiddenObjectsManager : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<HiddenObjectsManager> instance;

    // Without a place for it, the object is never seen.
    void enqueueRevealTask(Ref<HiddenObjectsMiniGameData> data);
    // At a container that chance chooses; null when there is none.
    Ref<HiddenObjectsObjectOnScreenTask> createHiddenObjectTask(Ref<HiddenObjectsMiniGameData> data);

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext();
    void onReadyToBeContainer(Ref<RaraClip> clip);
    void forget(Ref<HiddenObjectsContainer> container) { _containers->remove(container); }

    const Ref<List<Ref<HiddenObjectsContainer>>> _containers = make<List<Ref<HiddenObjectsContainer>>>();
    Ref<TaskExecutionQueue> _queue;
};
