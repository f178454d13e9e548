/*
 * Starts the GPU with an empty root object and completes once that root exists. The resize
 * listener is added before the start and stays, so the GPU stage follows the native stage long
 * after the task has completed. In a browser the changes of size are collected first, elsewhere
 * they are applied immediately.
 */
#include "gpu/GpuInitTask.h"

#include "Brand.h"
#include "Platform.h"
#include "com/kelvark/JsonLogger.h"
#include "common/gui/dev/GpuDevHelper.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/clock/Clock.h"
#include "platform/display/Window.h"
#include "platform/log/Log.h"
#include "starpak/ui/DynamicTextField.h"

static constinit Log logger(GpuInitTask::record);

// A browser reports every step while its window is being resized, so wait until it is done.
constexpr double kWebResizeDelayMs = 200;

OrvixGpuRoot::OrvixGpuRoot()
{
    // A second root is an error, so the GPU can be started with this root only once in a run.
    if (instance)
        throw Error("OrvixGpuRoot cannot be created twice!");
    instance = this;
}

void GpuInitTask::executeImpl(Ref<ExecutionContext>)
{
    _startTime = Clock::the().milliseconds();
    Window::the().setMultitouch(Platform::current->isAndroidOrIos());
    _nativeStage->addEventListener("resize", {this, &GpuInitTask::onNativeResize});
    Window::the().startGpu(
        [] { return Ref<DisplayObject>(make<OrvixGpuRoot>()); }, {this, &GpuInitTask::onRootCreated});
}

void GpuInitTask::onNativeResize()
{
    double width = _nativeStage->stageWidth(), height = _nativeStage->stageHeight();
    Text size = Text::of(width) + "x" + height;
    logger.info("@@@ RESIZE EVENT 1 : {0}, EVENT: {0}", size);
    // Drops the resize that is still waiting. If a browser reports sizes at 0, 100 and 200 ms,
    // only the last one is applied, at about 400 ms.
    TimeoutHelper::clearTimeoutById(std::exchange(_resizeId, 0));
    if (Platform::current->isCanvas())
        _resizeId = TimeoutHelper::invokeLater({this, &GpuInitTask::resize}, kWebResizeDelayMs, {width, height});
    else
        resize(width, height);
}

void GpuInitTask::resize(double width, double height)
{
    // The timer has fired, so its id must not be cleared later.
    _resizeId = 0;
    logger.info("@@@ RESIZE EVENT 2: {0}x{1}", width, height);
    auto stage = Window::the().stage();
    // The view port and both sizes are set before the event, so that its listeners read the new
    // values.
    stage->setViewPort({0, 0, width, height});
    stage->setStageWidth(width);
    stage->setStageHeight(height);
    stage->dispatchEventWith("resize");
}

void GpuInitTask::onRootCreated()
{
    bool isMirtaz = Brand::Mirtaz->isActive();
    // These defaults apply to the whole program. They are set before the task completes, so they
    // are in place when the code that waits for it goes on.
    DynamicTextField::DEFAULT_V_ALIGN = isMirtaz ? "center" : "top";
    DynamicTextField::HEIGHT_FACTOR = isMirtaz ? 1 : 1.5;
    DynamicTextField::DEFAULT_PADDING = isMirtaz ? 15 : 0;
    int duration = toInt32(double(Clock::the().milliseconds()) - _startTime);
    logger.info("{0}", JsonLogger::formatEvent("Gpu Framework initialized", duration));
    // A quick test takes the place of the normal start: the task isn't completed here, and
    // whatever waits for it doesn't go on.
    if (GpuDevHelper::onInitQuickTest)
        GpuDevHelper::onInitQuickTest();
    else
        dispatchComplete();
}
