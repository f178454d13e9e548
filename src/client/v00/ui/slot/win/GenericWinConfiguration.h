#pragma once

#include "runtime/Runtime.h"

class EasingMethod;
class WinScale;

// How the displayed amount of a big win is enlarged when the counting reaches the next size of win.
class GenericWinTargetConfiguration : public Object {
    CLASS()
public:
    double scale = NaN, scaleDuration = NaN;
    Ref<EasingMethod> targetEase;
};

// The animation that enlarges and shrinks the amount after it was counted up.
class GenericWinTickupCompleteAnimationConfiguration : public Object {
    CLASS()
public:
    double scaleUpScale = NaN, scaleUpDuration = NaN, scaleDownDuration = NaN;
    Ref<EasingMethod> scaleUpEase, scaleDownEase;
};

// The settings for displaying wins that the room's art defines. Durations are in seconds. Settings that are missing are
// NaN or null.
class GenericWinConfiguration : public Object {
    CLASS()
public:
    void init();
    void destroy();
    // Whether the art has a clip with these settings.
    PROPERTY bool isEnable();

    // ---- Settings for each size of win ----
    Ref<MapBase> getConfigurationByWinScale(Ref<WinScale> winScale);
    double getTickupDurationByWinScale(Ref<WinScale> winScale);
    double getDelayBeforeAnimationStarts(Ref<WinScale> winScale);
    double getScale(Ref<WinScale> winScale);
    double getScaleDuration(Ref<WinScale> winScale);
    double getRisingDuration(Ref<WinScale> winScale);

    // ---- Settings for all big wins ----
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
