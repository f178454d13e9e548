/*
 * Turns a placeholder clip drawn by a designer into working reels. The constructor measures the
 * marker clips, stores the result as a layout definition, and puts the reel view in the
 * placeholder's position; overlays, the clickable layer and paylines then build on both.
 * Afterwards the object controls the dimmer and a win layer that is created on demand. clear()
 * discards the win layer and can hide the dimmer, and destroy() begins with it.
 */
#include "v00/ui/slot/reels/ReelsFrameView.h"

#include "Brand.h"
#include "GameProperties.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/tweens/TweenUtils.h"
#include "common/tweens/VisibilityAction.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/DestroyUtils.h"
#include "data/lobby/Room.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/PaylinesView.h"
#include "v00/ui/slot/reels/ReelSpin3D.h"
#include "v00/ui/slot/reels/ReelsClickableLayer.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/WinPaintLayer.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"

static constinit Log logger(ReelsFrameView::record);

template <class T = DisplayObject> static Ref<T> markerIn(const Ref<Container>& parent, const Text& name)
{
    // The cast also gives null for a child of another type, so such a marker counts as missing.
    auto marker = as<T>(parent->getChildByName(name));
    if (!marker)
        throw Error("The reels can't be measured: '" + parent->name() + "' lacks the clip '" + name + "'");
    return marker;
}

static bool isScaled(const Ref<DisplayObject>& object) { return object->scaleX() != 1 || object->scaleY() != 1; }

ReelsFrameView::ReelsFrameView(Ref<RaraClip> view, int reelCount, int lineCount, Ref<SlotMachinePm> slotPm,
    Ref<ISlotReelView> slotReelView, Ref<SpinProperties> spinProperties, Ref<IPaylinesViewBuilder> paylinesViewBuilder)
    : _view(view), reelCount(reelCount), lineCount(lineCount), slotPm(std::move(slotPm)), _slotReelView(slotReelView)
{
    if (!view)
        throw Error("The machine's main clip lacks the clip '_reelsFrameView'");
    auto placeholder = markerIn<RaraClip>(view, "reelsPlaceholder");
    // Comes first because it creates _definition, which the reel view, the overlays and the
    // paylines need.
    readLayout(placeholder);
    slotDimmer = view->fish("dimmer");
    // The machine starts undimmed. The class name makes plain that no override of a derived class
    // runs during construction.
    ReelsFrameView::uninstallDimmer();

    slotReelView->init(_definition, spinProperties, true);
    // The reels must be in the view before the overlays are added, as addOverlay() uses them as
    // its reference.
    placeReels(placeholder);
    slotReelView->handleMask();
    _reelsOverlay = addOverlay("reelsOverlay", slotReelView->component());
    // The dimmer can be missing or lie deeper in the clip. Only as a direct child of the view does
    // it set the level of this overlay; otherwise the reels do.
    _dimmerOverlay = addOverlay(
        "dimmerOverlay", slotDimmer && slotDimmer->parent() == view ? slotDimmer : slotReelView->component());

    if (GameProperties::getPlatform()->isMobile() && !Brand::Mirtaz->isActive())
        reelsClickableLayer = make<ReelsClickableLayer>(this);
    if (OrvixEnvironment::current->isLabMode())
        checkScale();
    buildPaylines(paylinesViewBuilder);
}

void ReelsFrameView::readLayout(const Ref<RaraClip>& placeholder)
{
    if (isScaled(placeholder))
        DebugMessagePopup::showSmallPopup(
            "_reelsFrameView > reelsPlaceholder: should be 100% scaled, FIX IT if your're working on the slot");

    Ref<DisplayObject> cell;
    double reelPitch = 0, lineGap = 0;
    Ref<List<Ref<IReelSpin3D>>> spin3D;
    // Two layouts are supported. With "reelData0", each reel has its own data clip, which can hold
    // a distortion, and the gap between lines stays 0. Otherwise numbered symbol markers give the
    // distances, and spin3D stays null.
    if (auto first = as<RaraClip>(placeholder->getChildByName("reelData0"))) {
        spin3D = readShapes(placeholder);
        cell = markerIn(first, "symbolSize");
        // The pitch is the distance between the left edges of two reels. A single reel has no
        // neighbour to measure, so its width is used and the gap becomes 0.
        reelPitch = reelCount > 1 ? markerIn(placeholder, "reelData1")->x() - first->x() : cell->width();
    } else {
        cell = markerIn(placeholder, "symbol0");
        reelPitch = markerIn(placeholder, "symbol1")->x() - cell->x();
        // The markers count along the lines: with 5 reels, symbol0 to symbol4 form the first line
        // and symbol5 starts the second. If symbol0 is at 0 with a height of 100 and symbol5 is at
        // 108, the gap is 8.
        lineGap = markerIn(placeholder, Text("symbol") + reelCount)->y() - (cell->y() + cell->height());
    }
    // The negated form also rejects NaN, for which every such comparison is false.
    if (!(cell->height() + lineGap >= 1))
        throw Error("The reels can't be measured: the clip '" + cell->name() + "' has no height");

    Value offsets = placeholder->getClientProperty("yOffsets");
    // The reels start one line gap above the placeholder: at y 50 with a gap of 8, they start at
    // 42. The gap between reels is the pitch without the width, so 130 and 120 give 10.
    _definition = make<SlotReelViewLayoutDefinition>(Point{placeholder->x(), placeholder->y() - lineGap}, reelCount,
        lineCount, toInt32(reelPitch - cell->width()), toInt32(lineGap), cell->width(), cell->height(),
        GameProperties::getMaskType(), offsets.isNull() ? nullptr : CollectionUtils::toNumberVector(offsets), spin3D);
}

Ref<List<Ref<IReelSpin3D>>> ReelsFrameView::readShapes(const Ref<RaraClip>& placeholder) const
{
    auto shapes = make<List<Ref<IReelSpin3D>>>();
    // Adds one entry for each reel, so the index in the list is the reel number. Reels without a
    // "spin3D" clip get an empty shape to keep this order.
    for (int reel = 0; reel < reelCount; ++reel) {
        auto data = markerIn<RaraClip>(placeholder, Text("reelData") + reel);
        if (isScaled(data))
            DebugMessagePopup::showSmallPopup(data->name() + " must be 100% scaled!");
        if (auto clip = data->fishRaraClip("spin3D"))
            shapes->push(make<ReelSpin3D>(clip, reel));
        else
            shapes->push(make<ReelSpin3DEmpty>());
    }
    return shapes;
}

void ReelsFrameView::placeReels(const Ref<RaraClip>& placeholder)
{
    auto reels = _slotReelView->component();
    GuiUtils::setLocation(reels, _definition->location);
    // The placeholder marks the level in the stack, so it can be removed only after the reels are
    // inserted.
    GuiUtils::addChildBelow(placeholder, reels);
    // The mask has to move to the reels, as it would otherwise go out of use with the placeholder.
    if (auto mask = placeholder->mask()) {
        reels->setMask(mask);
        placeholder->setMask(nullptr);
    }
    placeholder->removeFromParent();
}

Ref<Container> ReelsFrameView::addOverlay(const Text& name, const Ref<DisplayObject>& below)
{
    auto overlay = make<Container>();
    overlay->setName(name);
    // The overlay gets the same origin as the reels, so positions on the reels can be used in it
    // unchanged.
    GuiUtils::setLocation(overlay, _definition->location);
    GuiUtils::addChildAbove(below, overlay);
    return overlay;
}

void ReelsFrameView::checkScale()
{
    auto reels = _slotReelView->component();
    auto mainClip = SlotRoomManager::instance->slotMainStage()->mainRaraClip();
    // Compares with the main clip, so that a scaled parent between the two is noticed as well.
    if (GuiUtils::getRealScaleX(reels, mainClip) != 1 || GuiUtils::getRealScaleY(reels, mainClip) != 1)
        DebugMessagePopup::showSmallPopup(
            slotPm->room()->uniqueName + ": _reelsFrameView must be in scale 100% !", 0, true);
}

void ReelsFrameView::buildPaylines(const Ref<IPaylinesViewBuilder>& builder)
{
    auto clip = as<RaraClip>(_view->fish("paylines"));
    // This only warns. Such a clip is still given to the builder below.
    if (clip
        && (clip->containsClientProperty("payLineThickness") || clip->containsClientProperty("payLineColor")
            || clip->getChildByName("payLineStyle")))
        DebugMessagePopup::showSmallPopup(
            "(Old) Paylines are deprecated, please delete (or at least guide) them ", 0, true);
    // Without a clip or a builder, the machine has no paylines view, which is a valid state.
    if (clip && builder)
        _paylinesView = builder->build(clip, _definition, _slotReelView);
    if (!_paylinesView)
        logger.debug("There're no Paylines View for this slot");
}

Ref<Container> ReelsFrameView::view() { return _view; }

Ref<WinPaintLayer> ReelsFrameView::getWinPaintLayer()
{
    // clear() destroys the layer, so the next call creates a new one. Callers shouldn't keep the
    // old one beyond that.
    if (!winPaintLayer)
        winPaintLayer = make<WinPaintLayer>();
    return winPaintLayer;
}

void ReelsFrameView::installDimmer(double durationSeconds)
{
    // Ends a running fade first, so that a fade-out can't work against the request to show the
    // dimmer.
    dimmerTween = DestroyUtils::destroy(dimmerTween);
    // A dimmer that is visible but only partly opaque, such as at alpha 0.4 after an interrupted
    // fade, still has to be completed.
    if (!slotDimmer || (slotDimmer->visible() && slotDimmer->alpha() == 1))
        return;
    if (durationSeconds > 0) {
        dimmerTween = TweenUtils::getVisibilityTween(slotDimmer, VisibilityAction::Show, durationSeconds);
        return;
    }
    // Alpha must be reset too, since an interrupted fade can leave it below 1 and hiding at once
    // changes only the visibility.
    slotDimmer->setAlpha(1);
    slotDimmer->setVisible(true);
}

void ReelsFrameView::uninstallDimmer(double durationSeconds)
{
    dimmerTween = DestroyUtils::destroy(dimmerTween);
    // The tween is ended before this check, so a fade doesn't continue even if there is nothing
    // left to hide.
    if (!slotDimmer || !slotDimmer->visible())
        return;
    if (durationSeconds > 0)
        dimmerTween = TweenUtils::getVisibilityTween(slotDimmer, VisibilityAction::Hide, durationSeconds);
    else
        slotDimmer->setVisible(false);
}

void ReelsFrameView::clear(bool shouldUninstallDimmer)
{
    if (shouldUninstallDimmer)
        uninstallDimmer();
    // Empties the field before the layer is destroyed, so getWinPaintLayer() can't return a layer
    // that is being destroyed.
    if (auto layer = std::exchange(winPaintLayer, nullptr))
        layer->destroy();
}

void ReelsFrameView::destroy()
{
    logger.debug("Destroying ReelsFrameView");
    try {
        clear();
    } catch (const std::exception&) {
        // The reels have to be destroyed even if this fails.
    }
    _slotReelView = DestroyUtils::destroy(_slotReelView);
    reelsClickableLayer = DestroyUtils::destroy(reelsClickableLayer);
    _reelsOverlay = DestroyUtils::destroy(_reelsOverlay);
    _dimmerOverlay = DestroyUtils::destroy(_dimmerOverlay);
}
