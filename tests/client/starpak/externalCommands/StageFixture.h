/*
 * Sets up the platform, the brand and a stage of fixed size after the base fixture is ready. The
 * stage helper gets the same size as the stage, and TearDown destroys it before the base fixture
 * goes.
 */
#pragma once

#include "tests/client/starpak/externalCommands/LabelFixture.h"

#include "Brand.h"
#include "GameProperties.h"
#include "common/geom/Dimension.h"
#include "common/gui/StageHelper.h"

// Like LabelTest, but with the screen of a phone, which has 1000 by 600 pixels.
struct StageLabelTest : LabelTest {
    void SetUp() override
    {
        LabelTest::SetUp();
        GameProperties::init();
        GameProperties::putProperty(GameProperties::PLATFORM, Platform::current);
        Brand::init(Brand::Orvanta);
        GameProperties::putProperty(GameProperties::BRAND, Brand::Orvanta);
        stage->setStageWidth(1000);
        stage->setStageHeight(600);
        StageHelper::initD(make<Dimension>(1000, 600));
        StageHelper::init(stage, make<Stage>());
    }
    void TearDown() override
    {
        StageHelper::destroy();
        LabelTest::TearDown();
    }
};
