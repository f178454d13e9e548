/*
 * Lets a test act as a chosen device. hold() sets the platform, brand and system, then builds a
 * new stage, and it may be called repeatedly. Subclasses can replace the stage through
 * makeStage().
 */
#pragma once

#include "CommonApplicationInformation.h"
#include "common/geom/Dimension.h"
#include "common/gui/StageHelper.h"
#include "tests/client/Launched.h"

// A test that can emulate any device. It has a stage but no window.
struct OnDevice : Launched {
    Ref<Stage> stage;

    void TearDown() override
    {
        StageHelper::destroy();
        Launched::TearDown();
    }
    void hold(Ref<Platform> platform, Ref<Brand> brand, double width, double height, Text system = "")
    {
        Platform::current = platform;
        GameProperties::putProperty(GameProperties::PLATFORM, platform);
        Brand::init(brand);
        GameProperties::putProperty(GameProperties::BRAND, brand);
        CommonApplicationInformation::applicationProgramName = brand->programName();
        application->system = system;
        StageHelper::destroy();
        stage = makeStage(width, height);
        StageHelper::initD(make<Dimension>(1920, 1080));
        // The size must be set before StageHelper gets the stage, so that it starts with the size
        // of the device. Later calls of resize() also reach its listeners through the event.
        resize(width, height);
        StageHelper::init(stage, make<Stage>());
    }
    virtual Ref<Stage> makeStage(double, double) { return make<Stage>(); }
    void resize(double width, double height)
    {
        stage->setStageWidth(width);
        stage->setStageHeight(height);
        stage->dispatchEventWith("resize");
    }
};
