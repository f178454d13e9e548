// What developers run in place of the game.

#include "CurrentFrameHelper.h"
#include "GameSignals.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/gui/dev/GpuQuickTest.h"
#include "common/persistent/HostCookieManager.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ColorKeys.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "gpu/AvailabilityLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/display/Stage.h"
#include "platform/display/Window.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/VectorFontLoadTask.h"
#include "ui/application/demo/GpuServerTest.h"
#include "ui/application/demo/ScriptTesterTask.h"
#include "ui/application/loaders/RaraPakByteLoadTasks.h"

// ---- ScriptTesterTask ----

Ref<ITask> ScriptTesterTask::getTask()
{
    // Either switch is enough: the static flag, or the stored value, which counts as false if it
    // was never written.
    if (SHOULD_RUN || HostCookieManager::getAppCookie()->read("ScriptTesterTask.shouldRun", false).toBoolean())
        return make<ScriptTesterTask>();
    return make<NoOpTask>();
}

void ScriptTesterTask::executeImpl(Ref<ExecutionContext>)
{
    constexpr int kNoticeTime = 500;
    NativeStageMessage::showNotification("Getting script...", ColorKeys::blue, kNoticeTime);
    // Fetching starts when the time given to the notice is over.
    invokeLaterInRoom({this, &ScriptTesterTask::fetch}, kNoticeTime);
}

void ScriptTesterTask::fetch()
{
    // The package is dropped from the library and from the cache before it is requested, because a
    // copy left in either could be used instead of a new download.
    RaraPakLibrary::unregisterLibrary(url);
    GameSignals::instance->deletePakFromCacheRequest->dispatch(url);
    auto loading = make<RaraPakAvailabilityTask>(url, AvailabilityLevel::GPU);
    if (completeOnSuccess)
        loading->getCompleteSignal()->addOnce({this, &ScriptTesterTask::dispatchComplete});
    // The signal is connected before execute(), so that even a task that completes at once is
    // noticed.
    loading->execute();
}

// ---- The two tests of art ----

static void takeOverScreen()
{
    auto& window = Window::the();
    // Not removed: a restart looks for the boot screen.
    for (auto& child : window.nativeStage()->children())
        child->setVisible(false);
    // The old children of the native stage are only hidden, while the stage that the tests draw on
    // is emptied below.
    CurrentFrameHelper::instance()->init(window.nativeStage());
    StageHelper::init(window.stage(), window.nativeStage());
    window.stage()->removeChildren();
}

static void showClip(const char* linkage, Point place)
{
    auto clip = RaraPakLibrary::createRaraClip(linkage);
    // The clip is named after its linkage, so it can be told apart on the stage.
    clip->setName(linkage);
    GuiUtils::addChildAtLocation(Window::the().stage(), clip, place);
}

bool GpuServerTest::isActive()
{
    // Before ApplicationPm exists there are no parameters to ask, and the answer is false.
    return ApplicationPm::instance && ApplicationPm::instance->getSystemParameter("gpu.server.testing") == "true";
}

void GpuServerTest::go()
{
    // A missing package or clip should end in the log and not stop the caller.
    try {
        takeOverScreen();
        Window::the().showStatistics("left", "top", 4);
        showClip("TEST12345", {20, 20});
    } catch (const Error& error) {
        Log(record).error(error.stackText());
    }
}

// As a helper for RaraPakAvailabilityTask, this object gives a task that does nothing in place of
// the download to disk, and a file loader for the bytes.
Ref<ITask> GpuQuickTest::createMediaDownloadToDiskTask(Text, Text) { return make<NoOpTask>(); }
Ref<IRaraPakBytesLoadTask> GpuQuickTest::createPakBytesLoadTask(Text) { return make<RaraPakByteLoadTask_File>(); }

void GpuQuickTest::doTest()
{
    takeOverScreen();
    // Set before load(), which starts the first package task.
    RaraPakAvailabilityTask::defaultHelper = Ref(this);
    Window::the().stage()->setColor(0);
    Window::the().stage()->addEventListener("keyUp", {this, [this](Ref<KeyEvent> key) {
                                                          // The codes of the function keys follow one another,
                                                          // so F1 + 1 is F2. It loads the package again
                                                          // without a restart.
                                                          if (key->keyCode == KeyEvent::F1 + 1)
                                                              load();
                                                      }});
    load();
}

void GpuQuickTest::load()
{
    // load() can run many times, so it first removes the clip, the statistics and the registered
    // package of the previous run.
    Window::the().stage()->removeChildren();
    Window::the().hideStatistics();
    RaraPakLibrary::unregisterLibrary(mainPackage());

    auto tasks = make<TaskSequence>();
    tasks->appendTask(make<VectorFontLoadTask>(
        make<VectorFontMobileLoaderHelper>(_folder + "/gpu/core/application/native-paks/app-fonts.pak")));
    tasks->appendTask(make<RaraPakAvailabilityTask>(mainPackage(), AvailabilityLevel::GPU, Ref(this)));
    // Runs as the last step, since the clip can be created only when its package is there and its
    // texts need the fonts.
    tasks->appendMethod([] {
        Window::the().showStatistics();
        showClip("HELLO", {300, 400});
    });
    // If a step fails, the reason is logged and the stage stays empty until the next F2.
    tasks->getErrorSignal()->addOnce([](Text reason) { Log(GpuQuickTest::record).warn(reason); });
    tasks->execute();
}
