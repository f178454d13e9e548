/*
 * Lays an invisible rectangle over the reels and turns clicks on it into a signal of the room. The
 * layer's visibility follows the spin button, and a click counts only while the layer is visible.
 * A flag lets other code discard the current touch; the next press clears it.
 */
#include "v00/ui/slot/reels/ReelsClickableLayer.h"

#include "common/geom/Dimension.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/TouchHelper.h"
#include "common/utils/DestroyUtils.h"
#include "platform/display/DisplayObject.h"
#include "platform/display/Image.h"
#include "platform/display/Touch.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelsFrameView.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"

static constinit Log clickableLogger(ReelsClickableLayer::record);

ReelsClickableLayer::ReelsClickableLayer(Ref<IReelsFrameView> reelsFrameView) : _canvas(make<Canvas>())
{
    auto mainStage = SlotRoomManager::instance->slotMainStage();
    auto mainClip = mainStage->mainRaraClip();
    auto reels = reelsFrameView->slotReelView()->component();
    auto size = reelsFrameView->definition()->getReelsSize();
    // The canvas lies in the main clip, so the size of the reels is converted to that clip's
    // scale: a width of 600 at a real scale of 0.5 gives 300.
    _canvas->drawRectangle(0, 0, size->width * GuiUtils::getRealScaleX(reels, mainClip),
        size->height * GuiUtils::getRealScaleY(reels, mainClip));
    _canvas->setName("reelsClickableLayer");
    // Hides the rectangle by alpha because visible() has another job here: it says whether clicks
    // count.
    _canvas->setAlpha(0);
    GuiUtils::addChildAtLocation(mainClip, _canvas, GuiUtils::convertPoint(reels, mainClip));

    touchHelper = make<TouchHelper>(_canvas);
    // A mark from ignoreTouch() lasts until the next press, so it has to be set after the press
    // and before the click of the same touch.
    touchHelper->mouseDown()->add(this, [this] { _ignoresTouch = false; });
    touchHelper->clicked()->add(this, &ReelsClickableLayer::onClicked);
    mainStage->spinButton()->enableChanged()->add(this, &ReelsClickableLayer::onSpinButtonEnableChanged);
}

Ref<DisplayObject> ReelsClickableLayer::displayObject() const { return _canvas; }

void ReelsClickableLayer::ignoreTouch(const Ref<Touch>& touch)
{
    auto frame = SlotRoomManager::instance->slotReelsManager()->reelsFrameView();
    // The layer is optional, and without one there is nothing to ignore.
    auto layer = frame ? frame->getReelsClickableLayer() : nullptr;
    if (layer && touch->isTouching(layer->displayObject()))
        layer->_ignoresTouch = true;
}

void ReelsClickableLayer::onClicked()
{
    if (_canvas->visible() && !_ignoresTouch)
        SlotRoomManager::instance->signals()->reelsClickableLayerClicked()->dispatch();
}

void ReelsClickableLayer::onSpinButtonEnableChanged(bool enabled) { _canvas->setVisible(enabled); }

void ReelsClickableLayer::destroy()
{
    clickableLogger.debug("Destroying ReelsClickableLayer");
    // Comes before _canvas is emptied, since the callbacks use it without a check for null.
    endCallbacks(this);
    GuiUtils::removeFromParent(std::exchange(_canvas, nullptr));
    touchHelper = DestroyUtils::destroy(touchHelper);
}
