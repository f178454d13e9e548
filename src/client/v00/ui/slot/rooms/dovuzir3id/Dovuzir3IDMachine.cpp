/*
 * Gives scatters a clip that carries their label, and decides which reels stop as special ones.
 * The label is cut from the symbol's name when its definition is created, and the reels manager
 * looks for the same prefixes in _spinResult, so both halves depend on the two constants below.
 */
#include "v00/ui/slot/rooms/dovuzir3id/Dovuzir3IDMachine.h"

#include "common/gui/GuiUtils.h"
#include "data/slot/SymbolId.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/reels/ReelsManagerUtils.h"

static constexpr std::string_view kScatter = "S1", kLabelled = "S1_";

ReelSymbolDefinitionDovuzir3ID::ReelSymbolDefinitionDovuzir3ID(Ref<SymbolId> symbolId, Text fqdn, Text label)
    : ReelSymbolDefinition(symbolId, fqdn), _label(std::move(label))
{
}

Ref<RaraClip> ReelSymbolDefinitionDovuzir3ID::createClipImpl()
{
    auto clip = ReelSymbolDefinition::createClipImpl();
    // A label without a clip of its own is left out, and the plain scatter is shown.
    if (_label && RaraPakLibrary::containsLinkage(fqdn + "_" + _label))
        clip->addChild(GuiUtils::createClip(fqdn + "_" + _label));
    return clip;
}

Ref<ReelSymbolDefinition> SlotRoomManagerDovuzir3ID::createSymbolDefinition(
    Ref<SymbolId> symbolId, Text linkage, bool isPlain)
{
    auto name = symbolId->symbolName.view();
    if (!name.starts_with(kScatter))
        return MechanicRoomManager::createSymbolDefinition(symbolId, linkage, isPlain);
    // "S1_MINI" gives the label "MINI". The bare "S1" is handled apart, because it is shorter than
    // the prefix and substr would throw.
    return make<ReelSymbolDefinitionDovuzir3ID>(
        symbolId, linkage, name == kScatter ? Text(nullptr) : Text(name.substr(kLabelled.size())));
}

// ---- The reels ----

bool ReelsManagerDovuzir3ID::showsPrize()
{
    return ReelsManagerUtils::hasSymbolStartsWithOnReel(_spinResult, LAST_REEL, Text(kLabelled));
}

bool ReelsManagerDovuzir3ID::isSpecialReel(int reelNumber)
{
    // A bare "S1" does not make the last reel special, as a prize is required there. On the other
    // reels the prefix "S1" is enough.
    return reelNumber == LAST_REEL
        ? showsPrize()
        : ReelsManagerUtils::hasSymbolStartsWithOnReel(_spinResult, reelNumber, Text(kScatter));
}

Ref<SymbolLocations> ReelsManagerDovuzir3ID::specialCells(int reelNumber)
{
    return reelNumber == LAST_REEL ? nullptr : make<SymbolLocation>(reelNumber, CENTRE_LINE)->asVector();
}

std::optional<int> ReelsManagerDovuzir3ID::reelHeardInQuickStop()
{
    auto reel = MechanicSpecialStopsReelsManager::reelHeardInQuickStop();
    // A prize moves the sound to the last reel, but only if the base class has chosen a reel at
    // all. An empty answer stays empty.
    return reel && showsPrize() ? LAST_REEL : reel;
}
