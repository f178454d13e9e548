#include "v00/data/slot/ReelSymbolDefinition.h"

#include "common/gui/ClipPlayable.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/SafeHooks.h"
#include "data/slot/SymbolId.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/SymbolFrameLabel.h"

ReelSymbolDefinition::ReelSymbolDefinition(Ref<SymbolId> symbolId, Text fqdn)
{
    ReelSymbolDefinition::construct(symbolId, fqdn);
}

void ReelSymbolDefinition::construct(Ref<SymbolId> symbolId, Text fqdn)
{
    if (!symbolId)
        return;
    this->symbolId = symbolId;
    this->fqdn = fqdn;
    initSpinBitmap();
    initVisuallyPlain();
}

void ReelSymbolDefinition::initSpinBitmap()
{
    if (notifyAspectSafely<"ReelSymbolDefinition.initSpinBitmap">(this))
        return;
    auto clip = createClip(SymbolFrameLabel::Bitmap, true);
    frameLabels = ClipUtils::findFrameLabels(clip);
    aboveAll = clip->getClientProperty("aboveAll", false).toBoolean();
    visualPixelsAboveRegPoint = clip->getClientProperty("visualPixelsAboveRegPoint", 0).toInt();
}

void ReelSymbolDefinition::initVisuallyPlain()
{
    if (notifyAspectSafely<"ReelSymbolDefinition.initVisuallyPlain">(this))
        return;
    _visuallyPlainSymbol = !symbolId->isMatrixSymbol() && !aboveAll;
}

Ref<DisplayObject> ReelSymbolDefinition::asBitmap(bool smooth)
{
    if (notifyAspectSafely<"ReelSymbolDefinition.asBitmap">(this, smooth))
        return replacedResult<Ref<DisplayObject>>();
    return createClip(SymbolFrameLabel::Bitmap, true);
}

Ref<DisplayObject> ReelSymbolDefinition::asBitmapWithOffset(bool smooth)
{
    if (notifyAspectSafely<"ReelSymbolDefinition.asBitmapWithOffset">(this, smooth))
        return replacedResult<Ref<DisplayObject>>();
    return asBitmap();
}

Ref<DisplayObject> ReelSymbolDefinition::getWinToggleBitmap()
{
    if (notifyAspectSafely<"ReelSymbolDefinition.getWinToggleBitmap">(this))
        return replacedResult<Ref<DisplayObject>>();
    if (!hasFrame(SymbolFrameLabel::WinToggleBitmap))
        return asBitmap();
    auto playable = createPlayable(SymbolFrameLabel::WinToggleBitmap);
    auto picture = playable->displayObject();
    // It and its clip would hold each other.
    if (is<ClipPlayable>(playable))
        playable->destroy();
    return picture;
}

Ref<IPlayable> ReelSymbolDefinition::createPlayable(Text frameLabel, bool stopped)
{
    if (notifyAspectSafely<"ReelSymbolDefinition.createPlayable">(this, frameLabel, stopped))
        return replacedResult<Ref<IPlayable>>();
    return make<ClipPlayable>(createClip(frameLabel, stopped));
}

Ref<RaraClip> ReelSymbolDefinition::createClip(Text frameLabel, bool stopped)
{
    if (notifyAspectSafely<"ReelSymbolDefinition.createClip">(this, frameLabel, stopped))
        return replacedResult<Ref<RaraClip>>();
    auto clip = createClipImpl();
    ClipUtils::configure(clip, frameLabel, stopped);
    return clip;
}

Ref<RaraClip> ReelSymbolDefinition::createClipImpl()
{
    if (notifyAspectSafely<"ReelSymbolDefinition.createClipImpl">(this))
        return replacedResult<Ref<RaraClip>>();
    return GuiUtils::createClip(fqdn);
}

bool ReelSymbolDefinition::hasFrame(Text frameLabel)
{
    if (notifyAspectSafely<"ReelSymbolDefinition.hasFrame">(this, frameLabel))
        return replacedResult<bool>();
    return frameLabels && frameLabels->contains(frameLabel);
}

bool ReelSymbolDefinition::isVisuallyPlainSymbol()
{
    if (notifyAspectSafely<"ReelSymbolDefinition.isVisuallyPlainSymbol">(this))
        return replacedResult<bool>();
    return _visuallyPlainSymbol;
}

Ref<ReelSymbolDefinition> ReelSymbolDefinition::clone(Ref<SymbolId> symbolId)
{
    if (notifyAspectSafely<"ReelSymbolDefinition.clone">(this, symbolId))
        return replacedResult<Ref<ReelSymbolDefinition>>();
    auto copy = make<ReelSymbolDefinition>();
    copyData(copy);
    copy->symbolId = symbolId;
    return copy;
}

void ReelSymbolDefinition::copyData(Ref<ReelSymbolDefinition> target)
{
    if (notifyAspectSafely<"ReelSymbolDefinition.copyData">(this, target))
        return;
    target->symbolId = symbolId;
    target->fqdn = fqdn;
    target->aboveAll = aboveAll;
    target->frameLabels = frameLabels;
    target->visualPixelsAboveRegPoint = visualPixelsAboveRegPoint;
    target->_visuallyPlainSymbol = _visuallyPlainSymbol;
}

Ref<SymbolId> ReelSymbolDefinition::representedSwappableSymbolId()
{
    if (notifyAspectSafely<"ReelSymbolDefinition.representedSwappableSymbolId">(this))
        return replacedResult<Ref<SymbolId>>();
    return _representedSwappableSymbolId;
}

void ReelSymbolDefinition::setRepresentedSwappableSymbolId(Ref<SymbolId> symbolId)
{
    if (notifyAspectSafely<"ReelSymbolDefinition.representedSwappableSymbolId">(this, symbolId))
        return;
    _representedSwappableSymbolId = symbolId;
}

Text ReelSymbolDefinition::toString() const
{
    if (notifyAspectSafely<"ReelSymbolDefinition.toString">(this))
        return replacedResult<Text>();
    return symbolId ? symbolId->symbolName : "null";
}

ReelSymbolDefinitionVisuallyPlain::ReelSymbolDefinitionVisuallyPlain(Ref<SymbolId> symbolId, Text fqdn)
    : ReelSymbolDefinition(symbolId, fqdn)
{
    _visuallyPlainSymbol = true;
}
