/*
 * Shows notices as tasks in a queue of their own. showNotification filters by environment and
 * showNotificationImpl enqueues. When a task runs, it puts a blocker on the game's stage and a
 * banner on the native stage, then waits. A click, the timer or a restart signal calls
 * removeMessage, which takes both away and completes the task, so that the next notice can follow.
 */
#include "starpak/utils/NativeStageMessage.h"

#include "OrvixEnvironment.h"
#include "common/ApplicationRestartSignal.h"
#include "common/gui/StageUtils.h"
#include "common/tasks/TaskExecutionQueue.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HashMap.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/application/Application.h"
#include "platform/display/Image.h"
#include "platform/display/TextField.h"
#include "platform/log/Log.h"

static constinit Log logger(NativeStageMessage::record);

static constexpr double kWidth = 1300, kHeight = 80;

void NativeStageMessage::showNotification(Text text, int color, int durationMS)
{
    if (Enabled || OrvixEnvironment::current->isForDevelopers())
        showNotificationImpl(text, color, durationMS);
}

void NativeStageMessage::showNotificationImpl(Text text, int color, int durationMS)
{
    // Created on the first notice and never freed, so waiting notices don't depend on the lifetime
    // of whoever asked for them.
    static auto& queue = *new Ref(make<TaskExecutionQueue>("NativeStageMessage", 1));
    queue->enqueueTask(make<NativeStageMessage>(text, color, durationMS == -1 ? 4000 : durationMS));
}

void NativeStageMessage::showNotificationForce(Text, Text, int, int) {}

NativeStageMessage::NativeStageMessage(Text text, int backgroundColor, int durationMS)
    : _text(text), _backgroundColor(backgroundColor), _durationMS(durationMS)
{
}

void NativeStageMessage::executeImpl(Ref<ExecutionContext>)
{
    logger.debug("Showing Message: {0}", _text);
    auto blocker = make<Canvas>();
    blocker->drawRectangle(0, 0, kWidth, kHeight, _backgroundColor);
    _mouseBlocker = blocker;
    _banner = createBanner();
    // The banner's position depends on the device, so the blocker copies it to cover the same
    // strip.
    _mouseBlocker->setY(_banner->y());
    StageUtils::stage()->addChild(_mouseBlocker);
    StageUtils::nativeStageHolder()->stage()->addChild(_banner);

    _banner->addEventListener("click", {this, &NativeStageMessage::removeMessage});
    TimeoutHelper::invokeLater({this, &NativeStageMessage::removeMessage}, _durationMS);
    // A restart stops the timer, but the waiting messages must still be shown.
    ApplicationRestartSignal::signal()->add(this, &NativeStageMessage::removeMessage);
}

Ref<Container> NativeStageMessage::createBanner() const
{
    auto shape = make<Canvas>();
    // The white rectangle reaches 1 beyond the notice and the coloured one starts 1 inside it,
    // which leaves a white edge 2 wide.
    shape->drawRectangle(-1, -1, kWidth + 2, kHeight + 2, 0xffffff);
    shape->drawRectangle(1, 1, kWidth - 2, kHeight - 2, _backgroundColor);
    auto text = make<TextField>(kWidth, kHeight, _text, TextFormat{.size = 25, .color = 0xffffff});
    // The scale also applies to the font: size 25 appears as 37.5.
    text->setTransformationMatrix({1.5, 0, 0, 1.5, 20, 20});

    auto banner = make<Container>();
    banner->addChild(shape);
    banner->addChild(text);
    banner->setTouchGroup(true);
    banner->setY(computeY());
    return banner;
}

void NativeStageMessage::removeMessage()
{
    // A click or a restart doesn't cancel the timer here, so this method can be called again after
    // the notice is gone. The null banner makes the later calls do nothing, and the task completes
    // once.
    if (!_banner)
        return;
    ApplicationRestartSignal::signal()->remove(this, &NativeStageMessage::removeMessage);
    _mouseBlocker->removeFromParent();
    _mouseBlocker = nullptr;
    _banner->removeFromParent();
    _banner = nullptr;
    // Comes last, when the banner and the blocker are gone, so the next notice doesn't overlap
    // this one.
    dispatchComplete();
}

// ---- Where it is ----

Ref<HashMap> NativeStageMessage::Notches()
{
    static auto& notches = *new Ref(make<HashMap>());
    // Filled on first use, and filled again if someone has emptied the map.
    if (notches->isEmpty()) {
        for (const char* model : {"iPhone10,3", "iPhone10,6", "iPhone11,2", "iPhone11,4", "iPhone11,6", "iPhone12,1",
                 "iPhone12,3", "iPhone12,5"})
            notches->put(model, 90);
        notches->put("iPhone11,8", 60);
    }
    return notches;
}

static Text computeDeviceModel()
{
    if (auto replaced = notifyAspect<"NativeStageMessage.computeDeviceModel", Text>())
        return *replaced;
    Text system = Application::the().operatingSystem();
    // Takes the part after the last space: a system text ending in " iPhone11,8" gives
    // "iPhone11,8", for which computeY finds 60.
    return system.substring(system.lastIndexOf(" ") + 1);
}

double NativeStageMessage::computeY()
{
    try {
        // A model that isn't in the map gets 0, the top edge. An error while finding the model has
        // the same result, so it can't prevent a notice.
        return Notches()->getValue(computeDeviceModel(), 0).toNumber();
    } catch (const std::exception&) {
        return 0;
    }
}
