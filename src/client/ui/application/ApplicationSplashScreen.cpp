#include "ui/application/ApplicationSplashScreen.h"

#include "BootSpriteHelper.h"
#include "GameProperties.h"
#include "GameSignals.h"
#include "common/geom/Dimension.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/StageHelper.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/display/TextField.h"
#include "platform/log/Log.h"
#include "platform/tween/Tween.h"

static constinit Log logger(ApplicationSplashScreen::record);

// The bar creeps so far, in so many seconds, while nobody knows how far the start is.
constexpr double kCreepsTo = 75, kCreepingTime = 20;
constexpr double kProgressTime = 2;
constexpr int kTimeWithoutChooser = 2000;

ApplicationSplashScreen::ApplicationSplashScreen(Ref<RaraClip> clip)
    : _clip(std::move(clip))
{
    StageHelper::resize()->add({this, &ApplicationSplashScreen::layout});
    layout();
    setProgress(BootSpriteHelper::getBootFinalPercentage());
    moveTo(kCreepsTo, kCreepingTime);
    GameSignals::instance->applicationStartupProgress->add({this, &ApplicationSplashScreen::onStartupProgress});
}

void ApplicationSplashScreen::layout()
{
    auto size = GameProperties::getNativeDesignStageSize();
    double width = StageHelper::virtualStageWidth(), height = StageHelper::virtualStageHeight();
    double scale = std::min(width / size->width, height / size->height);
    _clip->setX(width / 2);
    _clip->setY(height / 2);
    _clip->setScaleX(scale);
    _clip->setScaleY(scale);
}

void ApplicationSplashScreen::setProgress(double percentage)
{
    percentage = std::floor(percentage);
    if (percentage <= _progress)
        return;
    _progress = percentage;
    int frame = toInt32(percentage);
    auto bar = _clip->getRaraClip("progressBar");
    bar->gotoAndStopFrame(std::min(frame, bar->totalFrames() - 1));
    as<TextField>(ContainerUtils::fish(_clip, "progressLabel"))->setText(Text::of(frame) + "%");
}

void ApplicationSplashScreen::onStartupProgress(int percentage)
{
    if (percentage > _progress)
        moveTo(percentage, kProgressTime);
}

void ApplicationSplashScreen::moveTo(double percentage, double seconds)
{
    Playing::killTweensOf(this);
    Tween::to(this, seconds, {{"progress", percentage}}, {Easing::linear});
}

void ApplicationSplashScreen::showApplicationDeploymentChooser(Function<void()> onChooserCompleted)
{
    logger.info("Deployment Chooser Missing!");
    TimeoutHelper::invokeLater(onChooserCompleted, kTimeWithoutChooser);
}
