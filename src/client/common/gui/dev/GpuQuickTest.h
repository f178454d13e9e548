#pragma once

#include "gpu/IRaraPakAvailabilityHelper.h"

// Shows a clip straight from a developer's own folder of assets, in place of the game; F2 loads it again.
class GpuQuickTest : public Object, public virtual IRaraPakAvailabilityHelper {
    CLASS()
public:
    // Before the GPU starts: a developer has it set GpuDevHelper::onInitQuickTest.
    static void checkGpuQuickTest() {}

    // By its whole path.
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
