/*
 * Moves the symbols of a stopping reel along a path read from a clip that stays hidden. init()
 * must run first, because it picks the clip's name and creates the signal. performBounceStop()
 * then loads the path and records where the symbols stand, and the enterFrame listener shifts them
 * by one point per frame until the path ends. A non-null _visibleSymbols marks a running bounce,
 * and cancel() clears it.
 */
#include "v00/ui/slot/reels/reelView/ReelViewBounceStopHelper.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "data/lobby/Room.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/reels/ReelSymbol.h"

static constinit Log logger(ReelViewBounceStopHelper::record);

static Text machineKey() { return SlotRoomManager::instance ? SlotRoomManager::instance->room()->serviceName : ""; }

static bool exists(const Text& fqdn) { return fqdn && RaraPakLibrary::containsLinkage(fqdn); }

void ReelViewBounceStopHelper::init()
{
    if (notifyAspect<"ReelViewBounceStopHelper.init">(this))
        return;
    _fqdn = getFQDN();
    // The second name is stored even if it has no clip either, so _isInitiated, not _fqdn, tells
    // whether a clip was found.
    if (!exists(_fqdn))
        _fqdn = getAlternateFQDN();
    _isInitiated = exists(_fqdn);
    if (_isInitiated)
        _bounceCompleted = make<Signal<>>();
}

Text ReelViewBounceStopHelper::getFQDN()
{
    if (auto replaced = notifyAspect<"ReelViewBounceStopHelper.getFQDN", Text>(this))
        return *replaced;
    return "com.orvanta." + machineKey().toLower() + ".BounceStop";
}

Text ReelViewBounceStopHelper::getAlternateFQDN()
{
    if (auto replaced = notifyAspect<"ReelViewBounceStopHelper.getAlternateFQDN", Text>(this))
        return *replaced;
    return machineKey() + "Slot_BounceStop";
}

Text ReelViewBounceStopHelper::findFqdn(Text overrideFqdn)
{
    if (auto replaced = notifyAspect<"ReelViewBounceStopHelper.findFqdn", Text>(this, overrideFqdn))
        return *replaced;
    // A null or unknown override falls back to the machine's clip. That one isn't checked here,
    // since readPoints() copes with a missing clip.
    return exists(overrideFqdn) ? overrideFqdn : _fqdn;
}

bool ReelViewBounceStopHelper::isInitiated()
{
    return notifyAspect<"ReelViewBounceStopHelper.isInitiated", bool>(this).value_or(_isInitiated);
}

Ref<Signal<>> ReelViewBounceStopHelper::bounceCompleted()
{
    return notifyAspect<"ReelViewBounceStopHelper.bounceCompleted", Ref<Signal<>>>(this).value_or(_bounceCompleted);
}

void ReelViewBounceStopHelper::performBounceStop(Ref<List<Ref<ReelSymbol>>> symbols, Text overrideFqdn)
{
    if (notifyAspect<"ReelViewBounceStopHelper.performBounceStop">(this, symbols, overrideFqdn))
        return;
    readPoints(findFqdn(overrideFqdn));
    // Copied, because the reel changes its list if it is redrawn in the meantime.
    _visibleSymbols = symbols->copy();
    // Each frame is computed from these starting positions, not from the previous frame, so
    // offsets don't add up.
    _originalPoints.clear();
    for (auto symbol : symbols)
        _originalPoints.push_back(GuiUtils::location(symbol));
    _index = 0;
    StageHelper::stage()->addEventListener("enterFrame", {this, &ReelViewBounceStopHelper::onEnterFrame});
}

void ReelViewBounceStopHelper::readPoints(const Text& fqdn)
{
    // The path is kept between bounces and read again only when another clip is wanted.
    if (fqdn == _pointsFqdn && !_frameLabelPoints.empty())
        return;
    _pointsFqdn = fqdn;
    _frameLabelPoints.clear();
    auto clip = GuiUtils::createClipIfExists(fqdn);
    // Frames without the child add no point, so a clip of 10 frames with the child in 8 of them
    // gives a bounce of 8 frames.
    for (int frame = 0; clip && frame < clip->totalFrames(); ++frame) {
        clip->gotoAndStopFrame(frame);
        if (auto object = clip->fish("tweenObject"))
            _frameLabelPoints.push_back(GuiUtils::location(object));
    }
    if (_frameLabelPoints.empty()) {
        logger.error("The reels don't bounce: the clip {0} has no 'tweenObject'", fqdn);
        // One point keeps the lookups in onEnterFrame() valid. Its offset is zero, so the symbols
        // stay in place and the signal still comes after one frame.
        _frameLabelPoints.emplace_back();
    }
    _totalFrames = int(_frameLabelPoints.size());
}

void ReelViewBounceStopHelper::onEnterFrame(Ref<Event> event)
{
    if (notifyAspect<"ReelViewBounceStopHelper.onEnterFrame">(this, event) || !_visibleSymbols)
        return;
    // Only the distance from the first point counts. If the path starts at y 100 and is now at
    // 112, a symbol that stood at 50 is drawn at 62.
    Point first = _frameLabelPoints.front(), now = _frameLabelPoints[size_t(_index)];
    for (size_t i = 0; i < _originalPoints.size(); ++i)
        GuiUtils::setLocationXY(
            _visibleSymbols[int(i)], _originalPoints[i].x + now.x - first.x, _originalPoints[i].y + now.y - first.y);
    if (++_index < _totalFrames)
        return;
    // The bounce is ended before the signal goes out, so a listener can start a new one that isn't
    // cancelled here.
    cancel();
    if (_bounceCompleted)
        _bounceCompleted->dispatch();
}

void ReelViewBounceStopHelper::cancel()
{
    // Emptying the field in the test makes repeated calls harmless.
    if (std::exchange(_visibleSymbols, nullptr) && StageHelper::stage())
        StageHelper::stage()->removeEventListener("enterFrame", {this, &ReelViewBounceStopHelper::onEnterFrame});
}

void ReelViewBounceStopHelper::destroy()
{
    if (notifyAspect<"ReelViewBounceStopHelper.destroy">(this))
        return;
    cancel();
    _bounceCompleted = DestroyUtils::destroy(_bounceCompleted);
}
