/*
 * Shows one symbol of a reel as a picture or as a clip that is created on demand. All content
 * passes through replaceContent() and dropContent(), which keep the displayed object, the playable
 * and its listener in step. The stop animation and the anticipation are linked by flags: a request
 * for anticipation waits until the stop animation reports its end. Moving the symbol vertically
 * also updates its distortion.
 */
#include "v00/ui/slot/reels/ReelSymbol.h"

#include "common/gui/ClipPlayable.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/HashMap.h"
#include "data/slot/SymbolId.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/data/slot/SymbolFrameLabel.h"
#include "v00/ui/slot/reels/ReelSpin3D.h"

ReelSymbol::ReelSymbol(
    Ref<ReelSymbolDefinition> symbolDef, int reelNumber, int stripIndex, Ref<SlotReelViewLayoutDefinition> definition)
    : reelNumber(reelNumber), stripIndex(stripIndex), _definition(std::move(definition))
{
    changeSymbolId(std::move(symbolDef), false);
}

// ---- Still pictures ----

void ReelSymbol::createBitmap()
{
    // The frame BitmapMc takes precedence and uses the clip. Otherwise a picture replaces the
    // content, and the clip is dropped.
    if (symbolDef->hasFrame(SymbolFrameLabel::BitmapMc))
        showStill(SymbolFrameLabel::BitmapMc);
    else
        replaceContent(symbolDef->asBitmap());
}

void ReelSymbol::gotoBlur()
{
    if (hasBlurFrame)
        showStill(SymbolFrameLabel::Blur);
    else
        createBitmap();
}

void ReelSymbol::gotoBitmapIfOnBlur()
{
    // Without a playable, no clip can be on the blur frame. The current frame isn't checked, so a
    // clip on any other frame moves to Bitmap too.
    if (hasBlurFrame && _playable)
        showStill(SymbolFrameLabel::Bitmap);
}

// The label is passed twice because getPlayable() uses it only for a new clip, while an existing
// clip has to be moved.
void ReelSymbol::showStill(const Text& label) { getPlayable(label)->gotoAndStop(label); }

// ---- Animations ----

void ReelSymbol::gotoOnStop()
{
    gotoAndPlayIfExist(SymbolFrameLabel::Stop);
    // Listeners are told even if the symbol has no stop animation. The signal exists only once
    // somebody has asked for it.
    if (_onReelSymbolStopping)
        _onReelSymbolStopping->dispatch(this);
}

void ReelSymbol::playStopWhenAnticipationPossible()
{
    if (!symbolDef->hasFrame(SymbolFrameLabel::StopWhenAnticipationPossible))
        return;
    auto playable = getPlayable();
    // The listener and the flag are set before playback starts, so that the end of the animation
    // finds both in place.
    playable->animationComplete()->addOnce(this, &ReelSymbol::onStopAnimationComplete);
    isStopAnimationPlaying = true;
    playable->gotoAndPlay(SymbolFrameLabel::StopWhenAnticipationPossible);
}

void ReelSymbol::onStopAnimationComplete()
{
    isStopAnimationPlaying = false;
    // Clears the request as it reads it, so one request starts the anticipation only once.
    if (std::exchange(_anticipationWaits, false))
        startAnticipation();
}

void ReelSymbol::gotoAnticipation()
{
    if (isDuringAnticipationHighlight || !symbolDef->hasFrame(SymbolFrameLabel::Anticipation))
        return;
    if (isStopAnimationPlaying)
        _anticipationWaits = true;
    else
        startAnticipation();
}

void ReelSymbol::startAnticipation()
{
    // The clip must exist before tellAnticipationLoop() is called, which looks at _playable but
    // doesn't create it.
    auto playable = getPlayable();
    tellAnticipationLoop(true);
    playable->gotoAndPlay(SymbolFrameLabel::Anticipation);
    isDuringAnticipationHighlight = true;
}

void ReelSymbol::stopAnticipation()
{
    // Also cancels a request that still waits for the stop animation. In that case the highlight
    // hasn't begun, and the content stays as it is.
    _anticipationWaits = false;
    // A clip with the loop property is only told to stop repeating. Any other clip gives way to
    // the still picture.
    if (std::exchange(isDuringAnticipationHighlight, false) && symbolDef->hasFrame(SymbolFrameLabel::Anticipation)
        && !tellAnticipationLoop(false))
        createBitmap();
}

bool ReelSymbol::tellAnticipationLoop(bool running)
{
    auto clip = _playable ? as<RaraClip>(_playable->displayObject()) : nullptr;
    if (!clip || !clip->containsClientProperty("isAnticipationLoopRunning"))
        return false;
    clip->putClientProperty("isAnticipationLoopRunning", running);
    return true;
}

void ReelSymbol::gotoAndPlayIfExist(Text label)
{
    if (symbolDef->hasFrame(label))
        getPlayable()->gotoAndPlay(label);
}

Ref<IPlayable> ReelSymbol::getPlayable(Text frameLabel)
{
    if (!_playable) {
        auto playable = symbolDef->createPlayable(frameLabel, true);
        // This clears _playable through dropContent(), so the new playable must be stored
        // afterwards.
        replaceContent(playable->displayObject());
        _playable = playable;
    }
    return _playable;
}

Ref<Signal<Ref<ReelSymbol>>> ReelSymbol::onReelSymbolStopping()
{
    if (!_onReelSymbolStopping)
        _onReelSymbolStopping = make<Signal<Ref<ReelSymbol>>>();
    return _onReelSymbolStopping;
}

// ---- The displayed content ----

void ReelSymbol::changeContent(Ref<DisplayObject> newContent, std::optional<Point> point)
{
    GuiUtils::setLocation(newContent, point.value_or(Point()));
    replaceContent(newContent);
    // Has to follow replaceContent(), which resets _playable.
    _playable = PlayableUtils::determinePlayable(newContent);
}

void ReelSymbol::changeSymbolId(Ref<ReelSymbolDefinition> symbolDefinition, bool changeContentToBitmap)
{
    symbolDef = std::move(symbolDefinition);
    symbolId = symbolDef->symbolId;
    hasBlurFrame = symbolDef->hasFrame(SymbolFrameLabel::Blur);
    // In this case the old content stays on display, although the definition is already the new
    // one.
    if (!changeContentToBitmap)
        return;
    // Without this, createBitmap() could reach getPlayable() and get the clip of the previous
    // symbol back.
    dropContent();
    createBitmap();
}

void ReelSymbol::replaceContent(Ref<DisplayObject> newContent)
{
    dropContent();
    _content = newContent;
    addChild(newContent);
}

void ReelSymbol::dropContent()
{
    // The content may have been moved to another parent in the meantime. Then it stays there, and
    // its clip isn't destroyed.
    bool isHere = _content && _content->parent() == this;
    if (isHere)
        removeChild(_content);
    _content = nullptr;
    isStopAnimationPlaying = _anticipationWaits = false;

    auto playable = std::exchange(_playable, nullptr);
    if (!playable || !playable->animationComplete())
        return;
    // Otherwise the end of a dropped clip could clear the flags of the next content. It also takes
    // this symbol's own listener out of the count below.
    playable->animationComplete()->remove(this, &ReelSymbol::onStopAnimationComplete);
    // The object and its clip keep each other alive. If the clip still plays elsewhere or has listeners, the garbage
    // collector removes both later.
    if (isHere && is<ClipPlayable>(playable) && playable->animationComplete()->listenerCount() == 0)
        playable->destroy();
}

// ---- The distortion that makes the reel look curved ----

void ReelSymbol::setY(double y)
{
    // The new height must be set first, because threeDfy() reads it to find the shape. The shape
    // can also change x.
    Container::setY(y);
    if (_spin3D)
        _spin3D->threeDfy(this);
}

void ReelSymbol::threeDfyObjectByReelSymbol(Ref<DisplayObject> container, bool ignoreX)
{
    if (!ignoreX)
        container->setX(x());
    container->setSkewX(skewX());
    container->setSkewY(skewY());
    container->setScaleX(scaleX());
    container->setScaleY(scaleY());
}

Ref<HashMap> ReelSymbol::properties()
{
    if (!_properties)
        _properties = make<HashMap>();
    return _properties;
}

void ReelSymbol::destroy()
{
    // Must come before dropContent(), which empties _content.
    if (auto clip = as<RaraClip>(_content))
        clip->stop();
    dropContent();
    removeChildren();
    _properties = nullptr;
    _onReelSymbolStopping = nullptr;
}

Text ReelSymbol::toString() const
{
    return "ReelSymbol[" + symbolId->symbolName + ",(" + reelNumber + "," + stripIndex + ")]";
}
