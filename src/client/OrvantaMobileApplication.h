#pragma once

#include "OrvantaApplicationBase.h"

class OrvantaMobileBootHelper;

// The application's entry point on phones, tablets, their emulator and Windows.
class OrvantaMobileApplication : public OrvantaApplicationBase {
    CLASS()
public:
    // Marks this object as the one that shows the boot splash. BootSpriteHelper recognises it by this member.
    Text THE_BOOT_TAG = "HELLO_FROM_BOOT!";
    // The last percentage that the boot splash showed.
    int ORVANTA_BOOT_PERCENTAGE = 0;

    // The file that names the edition when the program runs in the emulator, in its first line. The old path is used if
    // the new one doesn't exist.
    static constexpr const char* BRAND_PATH = "C:/kelvark/emulator/brand.txt";
    static constexpr const char* BRAND_PATH_OLD = "C:/brand.txt";

protected:
    void initHostVarsManager() override;
    Ref<Record> getHostVarsObject() override;
    void initDeviceLayoutHelper() override;
    Ref<ITask> createPreLaunchTask() override;
    void onLaunchFailed(const Error& error) override;
    void firstTimeInit() override;
    void initMailService() override;
    void checkGpuQuickTest() override;
    void initEnvironment() override;
    Ref<VectorFontLoaderHelper> createVectorFontLoaderHelper(Text fontPak) override;
    void initLogging() override;
    void initScreenOptimalSize() override;
    void initFileCache() override;
    void onInitSequenceStarts() override;
    void isClientLoggingEnabled_queryStatus() override {}
    Ref<IApplicationContextBuilder> createMainApplicationContext() override;
    void onApplicationVersionNotSupported() override;

private:
    static void overrideForEmulator();
    static void overrideBrand();

    Ref<OrvantaMobileBootHelper> _bootHelper;
};
