/*
 * Plays a single clip from a developer's folder on an otherwise empty stage. doTest() prepares the
 * stage once and then calls load(), which the key listener can call again at any time. Each load()
 * drops the package and queues the font, the package and the display of the clip as one task
 * sequence. The object passes itself to the package load as helper, so it decides where the bytes
 * come from.
 */
#include "common/gui/dev/GpuQuickTest.h"

#include "CurrentFrameHelper.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"
#include "gpu/AvailabilityLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/display/Window.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/VectorFontLoadTask.h"
#include "ui/application/loaders/RaraPakByteLoadTasks.h"

void GpuQuickTest::takeOverScreen()
{
    auto& window = Window::the();
    // Hide the children instead of removing them, because a restart looks for the boot screen.
    for (auto& child : window.nativeStage()->children())
        child->setVisible(false);
    CurrentFrameHelper::instance()->init(window.nativeStage());
    StageHelper::init(window.stage(), window.nativeStage());
    window.stage()->removeChildren();
}

void GpuQuickTest::showClip(const char* linkage, Point place)
{
    auto clip = RaraPakLibrary::createRaraClip(linkage);
    clip->setName(linkage);
    GuiUtils::addChildAtLocation(Window::the().stage(), clip, place);
}

Ref<ITask> GpuQuickTest::createMediaDownloadToDiskTask(Text, Text) { return make<NoOpTask>(); }
Ref<IRaraPakBytesLoadTask> GpuQuickTest::createPakBytesLoadTask(Text) { return make<RaraPakByteLoadTask_File>(); }

void GpuQuickTest::doTest()
{
    takeOverScreen();
    RaraPakAvailabilityTask::defaultHelper = Ref(this);
    Window::the().stage()->setColor(0);
    Window::the().stage()->addEventListener("keyUp", {this, [this](Ref<KeyEvent> key) {
                                                          // The function keys have consecutive codes, so F1 +
                                                          // 1 is F2.
                                                          if (key->keyCode == KeyEvent::F1 + 1)
                                                              load();
                                                      }});
    load();
}

void GpuQuickTest::load()
{
    Window::the().stage()->removeChildren();
    Window::the().hideStatistics();
    // Drop the package of an earlier run, so that the sequence below loads it anew and picks up
    // changed art.
    RaraPakLibrary::unregisterLibrary(mainPackage());

    auto tasks = make<TaskSequence>();
    tasks->appendTask(make<VectorFontLoadTask>(
        make<VectorFontMobileLoaderHelper>(_folder + "/gpu/core/application/native-paks/app-fonts.pak")));
    tasks->appendTask(make<RaraPakAvailabilityTask>(mainPackage(), AvailabilityLevel::GPU, Ref(this)));
    // This must come after the package task, because showClip() creates the clip from the loaded
    // package.
    tasks->appendMethod([] {
        Window::the().showStatistics();
        showClip("HELLO", {300, 400});
    });
    // Each load() makes a new sequence, so one listener call per sequence is enough.
    tasks->getErrorSignal()->addOnce([](Text reason) { Log(GpuQuickTest::record).warn("{0}", reason); });
    tasks->execute();
}
