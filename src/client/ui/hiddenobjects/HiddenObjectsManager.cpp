/*
 * Keeps track of the clips that can contain hidden objects and queues the tasks that show objects
 * in them. A clip announces itself through a shared signal, and the manager wraps it in a
 * container. When the clip leaves the stage, its container reports this and the manager forgets
 * it. Mini-game data enters through enqueueRevealTask, which queues a task for one randomly chosen
 * container.
 */
#include "ui/hiddenobjects/HiddenObjectsManager.h"

#include "common/gui/GuiUtils.h"
#include "common/tasks/TaskExecutionQueue.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/ListSearch.h"
#include "data/promotion/RewardPayloads.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/RaraClipSharedSignal.h"
#include "ui/minigame/MiniGamePm.h"

constexpr const char* kReadySignal = "HiddenObjects.readyToBeContainer";

// ---- The manager ----

void HiddenObjectsManager::init()
{
    instance = this;
    RaraClipSharedSignal::getSignal(kReadySignal)->add(this, &HiddenObjectsManager::onReadyToBeContainer);
    _queue = make<TaskExecutionQueue>("HiddenObjectsTask", 1);
}

void HiddenObjectsManager::destroyByContext()
{
    instance = nullptr;
    for (auto& container : presentIn(_containers))
        container->destroy();
    _containers->clear();
    _queue->destroy();
}

void HiddenObjectsManager::onReadyToBeContainer(Ref<RaraClip> clip)
{
    // A clip may announce itself more than once. With a second container for it, the random choice
    // would favor it: among A, A and B, clip A would have two chances in three.
    if (firstIn(_containers, [&](const HiddenObjectsContainer& container) { return container.component == clip; }))
        return;
    auto container = make<HiddenObjectsContainer>(clip);
    container->init();
    _containers->push(container);
    container->removedFromStageSignal->addOnce(this, &HiddenObjectsManager::forget);
}

void HiddenObjectsManager::enqueueRevealTask(Ref<HiddenObjectsMiniGameData> data)
{
    // Comes before the task is created, so the mini-game is reported as started even if no
    // container can show its object.
    MiniGamePm::onStarted(data);
    if (auto task = createHiddenObjectTask(data))
        _queue->enqueueTask(task, 0);
}

Ref<HiddenObjectsObjectOnScreenTask> HiddenObjectsManager::createHiddenObjectTask(Ref<HiddenObjectsMiniGameData> data)
{
    // A random index needs at least one container to choose from.
    if (_containers->isEmpty())
        return nullptr;
    auto container = _containers[CollectionUtils::randomIndex(_containers->size())];
    // If the chosen clip is off the stage, the result is null; no other container is tried.
    return container->component->stage() ? make<HiddenObjectsObjectOnScreenTask>(data, container) : nullptr;
}

// ---- A container ----

void HiddenObjectsContainer::init()
{
    // The point is stored in the clip, because its marker is removed and the clip may announce itself again.
    constexpr const char *kX = "$_HiddenObjects_markerX", *kY = "$_HiddenObjects_markerY";
    if (auto marker = component->fish("hiddenObjectsMarker")) {
        component->putClientProperty(kX, marker->x());
        component->putClientProperty(kY, marker->y());
        if (auto parts = as<Container>(marker))
            GuiUtils::removeAll(parts);
        marker->removeFromParent();
    }
    // A marker at (30, 40) gives this point now, and again from the stored properties when the
    // clip returns without its marker. A clip that never had a marker gets (0, 0).
    markerPoint = {component->getClientProperty(kX, 0).toNumber(), component->getClientProperty(kY, 0).toNumber()};
    markerTypeToAdd = component->getClientProperty("markerTypeToAdd").to<Text>();
    component->addEventListener("removedFromStage", {this, &HiddenObjectsContainer::onRemovedFromStage});
}

void HiddenObjectsContainer::onRemovedFromStage()
{
    component->removeEventListener("removedFromStage", {this, &HiddenObjectsContainer::onRemovedFromStage});
    removedFromStageSignal->dispatch(this);
}

void HiddenObjectsContainer::destroy()
{
    // The listener must go first. Otherwise removing the clip would send removedFromStageSignal,
    // and the manager's forget would run while destroyByContext is still going through the
    // containers.
    component->removeEventListener("removedFromStage", {this, &HiddenObjectsContainer::onRemovedFromStage});
    component->removeFromParent();
}
