#pragma once

#include "runtime/Runtime.h"

class EasingMethod;
class WinScale;

// How a big win grows to one of its sizes.
class GenericWinTargetConfiguration : public Object {
    CLASS()
public:
    double scale = NaN, scaleDuration = NaN;
    Ref<EasingMethod> targetEase;
};

// How a big win swells and settles when it has been counted up.
class GenericWinTickupCompleteAnimationConfiguration : public Object {
    CLASS()
public:
    double scaleUpScale = NaN, scaleUpDuration = NaN, scaleDownDuration = NaN;
    Ref<EasingMethod> scaleUpEase, scaleDownEase;
};

// What the room's art says about the show of its wins. Times are in seconds. There are no defaults: what the art does
// not say is NaN or null.
class GenericWinConfiguration : public Object {
    CLASS()
public:
    void init();
    void destroy();
    // Whether the art has the clip for it.
    PROPERTY bool isEnable();

    // ---- For each size of win ----
    Ref<MapBase> getConfigurationByWinScale(Ref<WinScale> winScale);
    double getTickupDurationByWinScale(Ref<WinScale> winScale);
    double getDelayBeforeAnimationStarts(Ref<WinScale> winScale);
    double getScale(Ref<WinScale> winScale);
    double getScaleDuration(Ref<WinScale> winScale);
    double getRisingDuration(Ref<WinScale> winScale);

    // ---- For all big wins ----
    Ref<MapBase> getBigWinsConfiguration();
    double getControlPanelHeight();
    Ref<GenericWinTargetConfiguration> getRisingTargetConfiguration(int targetIndex);
    double getScaleBackDuration();
    Ref<EasingMethod> getScaleBackEase();
    double getInstantScaleBackDuration();
    double getWinAnimationOffsetAboveWinPanel();
    double getWinAnimationScale();
    Ref<GenericWinTickupCompleteAnimationConfiguration> getTickupCompleteAnimationConfiguration();

private:
    Ref<MapBase> configuration;
    bool _isEnable = false;
};
