#pragma once

#include "OrvantaApplicationBase.h"

class OrvantaMobileBootHelper;

// The entry object on phones, tablets, their emulator and Windows.
class OrvantaMobileApplication : public OrvantaApplicationBase {
    CLASS()
public:
    // Marks the object that carries the boot splash.
    Text THE_BOOT_TAG = "HELLO_FROM_BOOT!";
    // What the boot splash has shown last.
    int ORVANTA_BOOT_PERCENTAGE = 0;

    // The first line of the first of these files that is there names the emulator's edition.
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
