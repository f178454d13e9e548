/*
 * Creates the clip, registers itself as the current screen and keeps the clip centred and scaled
 * until destroy() undoes this.
 */
#include "ui/application/BackToLobbySplashScreen.h"

#include "GameProperties.h"
#include "common/geom/Dimension.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/utils/ClipUtils.h"

BackToLobbySplashScreen::BackToLobbySplashScreen()
    : _mainRaraClip(GuiUtils::createClip("com.orvanta.lobby.BackToLobbySplashScreen"))
{
    current = this;
    StageHelper::resize()->add(this, &BackToLobbySplashScreen::layout);
    layout();
}

void BackToLobbySplashScreen::layout()
{
    auto size = GameProperties::getNativeDesignStageSize();
    double width = StageHelper::virtualStageWidth(), height = StageHelper::virtualStageHeight();
    // The smaller ratio makes the design fit both ways; the clip's own scale is applied on top.
    double scale = std::min(width / size->width, height / size->height) * ClipUtils::parseScaleByFrame(_mainRaraClip);
    GuiUtils::setLocationXY(_mainRaraClip, width / 2, height / 2);
    _mainRaraClip->setScaleX(scale);
    _mainRaraClip->setScaleY(scale);
}

void BackToLobbySplashScreen::destroy()
{
    // Has to go before the clip is cleared, because layout() uses the clip unchecked.
    StageHelper::resize()->remove(this, &BackToLobbySplashScreen::layout);
    GuiUtils::removeFromParent(_mainRaraClip);
    _mainRaraClip = nullptr;
    // Leaves a newer splash screen registered.
    if (current == this)
        current = nullptr;
}
