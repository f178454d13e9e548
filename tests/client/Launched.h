/*
 * Gives a test the settings of a launched game without running the game's own start. SetUp
 * installs a manual application and sends the log to a keeper in memory, then launch() fills the
 * host variables and derives the platform and brand properties from them. A test can call launch()
 * again to change the environment. The installed objects are shared by the process, so TearDown
 * takes the log and the application out again.
 */
#pragma once

#include "Brand.h"
#include "GameProperties.h"
#include "Platform.h"
#include "common/utils/HostVarsManager.h"
#include "platform/application/manual/ManualApplication.h"
#include "platform/clock/manual/ManualClock.h"
#include "tests/Test.h"
#include "tests/platform/log/LineKeeper.h"

// A test of an application that has read its settings. The test controls the clock and the device, and can read the
// log.
struct Launched : testing::Test {
    Ref<ManualClock> clock = ManualClock::install();
    Ref<ManualApplication> application = make<ManualApplication>();
    Ref<LineKeeper> log = make<LineKeeper>();

    void SetUp() override
    {
        Application::install(application);
        LogSetup::replace(LogLevel::Debug, {log});
        launch("production");
    }
    void TearDown() override
    {
        LogSetup::replace(LogLevel::Off, {});
        Application::install(nullptr);
    }
    void launch(Text environment)
    {
        HostVarsManager::init(
            make<Record>(std::initializer_list<Record::Entry>{{"environment", environment}, {"platform", "ANDROID"},
                {"brand", "welkor"}, {"version", "15.25.4"}, {"orvixRPC_address", "https://game.example/"}}));
        GameProperties::init();
        GameProperties::putProperty(GameProperties::PLATFORM, Platform::current);
        // The brand is looked up in the host variables, so they have to be filled before this.
        Brand::init(Brand::fromLowerCasedProgramName(HostVarsManager::getBrand()));
        GameProperties::putProperty(GameProperties::BRAND, Brand::current);
    }
    // Taking the lines also empties the keeper, so each call returns just what was logged since
    // the call before.
    std::string logged() { return std::exchange(log->lines, ""); }
};
