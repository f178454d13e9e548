/*
 * Creates the pictures and animations of a reel symbol from its clip, and lets aspects replace
 * nearly every step. A method first asks its aspect and runs its own code only if there is no
 * answer. Still pictures and playables all come from createClip(), which gets a fresh clip from
 * createClipImpl() and sets its frame, so a change there reaches all of them. Construction creates
 * one clip just to read its labels and properties.
 */
#include "v00/data/slot/ReelSymbolDefinition.h"

#include "common/gui/ClipPlayable.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "data/slot/SymbolId.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/SymbolFrameLabel.h"

ReelSymbolDefinition::ReelSymbolDefinition(Ref<SymbolId> symbolId, Text fqdn)
{
    // Virtual calls in a constructor don't reach overrides in subclasses, and the qualified name
    // makes that plain.
    ReelSymbolDefinition::construct(symbolId, fqdn);
}

void ReelSymbolDefinition::construct(Ref<SymbolId> symbolId, Text fqdn)
{
    // Without a symbol the object stays empty and no clip is created. clone() relies on this.
    if (!symbolId)
        return;
    this->symbolId = symbolId;
    this->fqdn = fqdn;
    // The order matters: initSpinBitmap() reads aboveAll from the clip, and initVisuallyPlain()
    // needs it.
    initSpinBitmap();
    initVisuallyPlain();
}

void ReelSymbolDefinition::initSpinBitmap()
{
    // An aspect that takes over this step has to set the fields below itself. If frameLabels stays
    // null, hasFrame() finds no frame.
    if (notifyAspect<"ReelSymbolDefinition.initSpinBitmap">(this))
        return;
    auto clip = createClip(SymbolFrameLabel::Bitmap, true);
    frameLabels = ClipUtils::findFrameLabels(clip);
    aboveAll = clip->getClientProperty("aboveAll", false).toBoolean();
    visualPixelsAboveRegPoint = clip->getClientProperty("visualPixelsAboveRegPoint", 0).toInt();
}

void ReelSymbolDefinition::initVisuallyPlain()
{
    if (notifyAspect<"ReelSymbolDefinition.initVisuallyPlain">(this))
        return;
    _visuallyPlainSymbol = !symbolId->isMatrixSymbol() && !aboveAll;
}

Ref<DisplayObject> ReelSymbolDefinition::asBitmap(bool smooth)
{
    if (auto replaced = notifyAspect<"ReelSymbolDefinition.asBitmap", Ref<DisplayObject>>(this, smooth))
        return *replaced;
    return createClip(SymbolFrameLabel::Bitmap, true);
}

Ref<DisplayObject> ReelSymbolDefinition::asBitmapWithOffset(bool smooth)
{
    if (auto replaced = notifyAspect<"ReelSymbolDefinition.asBitmapWithOffset", Ref<DisplayObject>>(this, smooth))
        return *replaced;
    return asBitmap();
}

Ref<DisplayObject> ReelSymbolDefinition::getWinToggleBitmap()
{
    if (auto replaced = notifyAspect<"ReelSymbolDefinition.getWinToggleBitmap", Ref<DisplayObject>>(this))
        return *replaced;
    // Symbols without a special picture for the win toggle show their normal one.
    if (!hasFrame(SymbolFrameLabel::WinToggleBitmap))
        return asBitmap();
    auto playable = createPlayable(SymbolFrameLabel::WinToggleBitmap);
    // The picture is fetched first, because the playable may be destroyed below.
    auto picture = playable->displayObject();
    // Otherwise the object and its clip would keep each other alive.
    if (is<ClipPlayable>(playable))
        playable->destroy();
    return picture;
}

Ref<IPlayable> ReelSymbolDefinition::createPlayable(Text frameLabel, bool stopped)
{
    if (auto replaced = notifyAspect<"ReelSymbolDefinition.createPlayable", Ref<IPlayable>>(this, frameLabel, stopped))
        return *replaced;
    return make<ClipPlayable>(createClip(frameLabel, stopped));
}

Ref<RaraClip> ReelSymbolDefinition::createClip(Text frameLabel, bool stopped)
{
    if (auto replaced = notifyAspect<"ReelSymbolDefinition.createClip", Ref<RaraClip>>(this, frameLabel, stopped))
        return *replaced;
    auto clip = createClipImpl();
    ClipUtils::configure(clip, frameLabel, stopped);
    return clip;
}

Ref<RaraClip> ReelSymbolDefinition::createClipImpl()
{
    if (auto replaced = notifyAspect<"ReelSymbolDefinition.createClipImpl", Ref<RaraClip>>(this))
        return *replaced;
    return GuiUtils::createClip(fqdn);
}

bool ReelSymbolDefinition::hasFrame(Text frameLabel)
{
    // The test asks whether there is an answer, not what it is, so an aspect can also reply false.
    if (auto replaced = notifyAspect<"ReelSymbolDefinition.hasFrame", bool>(this, frameLabel))
        return *replaced;
    return frameLabels && frameLabels->contains(frameLabel);
}

bool ReelSymbolDefinition::isVisuallyPlainSymbol()
{
    return notifyAspect<"ReelSymbolDefinition.isVisuallyPlainSymbol", bool>(this).value_or(_visuallyPlainSymbol);
}

Ref<ReelSymbolDefinition> ReelSymbolDefinition::clone(Ref<SymbolId> symbolId)
{
    if (auto replaced = notifyAspect<"ReelSymbolDefinition.clone", Ref<ReelSymbolDefinition>>(this, symbolId))
        return *replaced;
    // Made without arguments, so that construct() does nothing and no clip is created just to read
    // data that is copied anyway.
    auto copy = make<ReelSymbolDefinition>();
    copyData(copy);
    // Has to follow copyData(), which writes the symbol of this object into the copy.
    copy->symbolId = symbolId;
    return copy;
}

void ReelSymbolDefinition::copyData(Ref<ReelSymbolDefinition> target)
{
    if (notifyAspect<"ReelSymbolDefinition.copyData">(this, target))
        return;
    // The label list is shared with the copy, not duplicated, so a change to it shows in both. The
    // plain flag is taken over as it is, which keeps it true in a clone of
    // ReelSymbolDefinitionVisuallyPlain although the clone has the base type.
    target->symbolId = symbolId;
    target->fqdn = fqdn;
    target->aboveAll = aboveAll;
    target->frameLabels = frameLabels;
    target->visualPixelsAboveRegPoint = visualPixelsAboveRegPoint;
    target->_visuallyPlainSymbol = _visuallyPlainSymbol;
}

Ref<SymbolId> ReelSymbolDefinition::representedSwappableSymbolId()
{
    return notifyAspect<"ReelSymbolDefinition.representedSwappableSymbolId", Ref<SymbolId>>(this).value_or(
        _representedSwappableSymbolId);
}

void ReelSymbolDefinition::setRepresentedSwappableSymbolId(Ref<SymbolId> symbolId)
{
    // Uses the same aspect name as the getter. An aspect can tell the two apart by the additional
    // argument.
    if (notifyAspect<"ReelSymbolDefinition.representedSwappableSymbolId">(this, symbolId))
        return;
    _representedSwappableSymbolId = symbolId;
}

Text ReelSymbolDefinition::toString() const
{
    if (auto replaced = notifyAspect<"ReelSymbolDefinition.toString", Text>(this))
        return *replaced;
    // Definitions made without arguments have no symbol yet.
    return symbolId ? symbolId->symbolName : "null";
}

ReelSymbolDefinitionVisuallyPlain::ReelSymbolDefinitionVisuallyPlain(Ref<SymbolId> symbolId, Text fqdn)
    : ReelSymbolDefinition(symbolId, fqdn)
{
    // Runs after the base constructor, and so overrides the value that was worked out from
    // aboveAll.
    _visuallyPlainSymbol = true;
}
