/*
 * Draws one black square, stretches it over the stage and fades it to the wanted alpha.
 * installOnStage() places it and follows the stage's size from then on, and uninstall() undoes
 * this and frees the helper and the canvas, so a dimmer can't be installed again afterwards. Taps
 * can take it off the stage earlier, but the resize listener stays until uninstall() is called.
 */
#include "gameBase/popups/PopupDimmer.h"

#include "common/gui/LongTouchHelper.h"
#include "common/gui/StageHelper.h"
#include "common/utils/ColorKeys.h"
#include "platform/display/Image.h"
#include "ui/application/ApplicationPm.h"

// The number of quick taps after which the dimmer disappears. This helps players if a popup can't be closed.
constexpr int kTapsToRemove = 50;

PopupDimmer::PopupDimmer(double dimmerAlpha)
    : _dimmerCanvas(getDimmerSharedBitmapData()), _longTouchHelper(make<LongTouchHelper>(this))
{
    addChild(_dimmerCanvas);
    setTouchGroup(true);
    setAlpha(dimmerAlpha);
    setName("__$___PopupDimmer___$__");

    _longTouchHelper->clicked()->add(this, &PopupDimmer::onClicked);
    // For developers and test players, holding a touch for three seconds also removes the dimmer.
    if (ApplicationPm::instance && ApplicationPm::instance->devModeOrTestPlayer()) {
        _longTouchHelper->timeout = 3000;
        _longTouchHelper->longTouched()->add(this, &PopupDimmer::removeFromParent);
    }
    _longTouchHelper->listen();
}

Ref<Canvas> PopupDimmer::getDimmerSharedBitmapData()
{
    auto canvas = make<Canvas>();
    canvas->drawRectangle(0, 0, 256, 256, ColorKeys::black);
    return canvas;
}

void PopupDimmer::installOnStage(Ref<StageLayer> stageLayer)
{
    // The dimmer starts 200 units outside the corner and is twice as large as the stage. With a
    // stage of 1000 x 800 it reaches from -200 to 1800 and from -200 to 1400.
    setX(-200);
    setY(-200);
    StageHelper::addChild(this, stageLayer);
    onResize();
    StageHelper::resize()->add(this, &PopupDimmer::onResize);
}

void PopupDimmer::onResize()
{
    setWidth(StageHelper::virtualStageWidth() * 2);
    setHeight(StageHelper::virtualStageHeight() * 2);
}

void PopupDimmer::onClicked()
{
    // The count isn't reset between taps.
    if (++_clicked == kTapsToRemove)
        removeFromParent();
}

void PopupDimmer::uninstall()
{
    removeFromParent();
    // Null during a restart.
    if (auto resize = StageHelper::resize())
        resize->remove(this, &PopupDimmer::onResize);
    _longTouchHelper->destroy();
    _dimmerCanvas->dispose();
}
