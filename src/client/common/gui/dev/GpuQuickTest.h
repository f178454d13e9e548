#pragma once

#include "gpu/IRaraPakAvailabilityHelper.h"

// Shows a clip from a developer's own asset folder instead of the game. F2 loads the clip again.
class GpuQuickTest : public Object, public virtual IRaraPakAvailabilityHelper {
    CLASS()
public:
    // Called early in the start, before the GPU can draw. Does nothing here; a developer can make it set
    // GpuDevHelper::onInitQuickTest.
    static void checkGpuQuickTest() {}

    // `assetFolder` is the absolute path of the folder that contains the clip.
    explicit GpuQuickTest(Text assetFolder) : _folder(assetFolder) {}
    void doTest();

    Ref<ITask> createMediaDownloadToDiskTask(Text id, Text pakName) override;
    Ref<IRaraPakBytesLoadTask> createPakBytesLoadTask(Text id) override;

    // Puts a clip of a loaded package on the stage.
    UNLISTED static void showClip(const char* linkage, Point place);

    // Clears the stage for a test, and hides what lies above it.
    UNLISTED static void takeOverScreen();

private:
    Text mainPackage() const { return _folder + "/gpu/core/application/server-test.starpak"; }
    void load();

    const Text _folder;
};
