/*
 * Puts a level tag on jackpot symbols, read from their names, and uses the spin result and the
 * current view to tell which reels stop as special ones.
 */
#include "v00/ui/slot/rooms/jungle3rm/Jungle3RMMachine.h"

#include "common/gui/GuiUtils.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/reels/ReelsManagerUtils.h"

constexpr std::string_view kJackpot = "JACKPOT";

Ref<RaraClip> ReelSymbolDefinitionJungle3RM::createClip(Text frameLabel, bool stopped)
{
    auto clip = ReelSymbolDefinition::createClip(frameLabel, stopped);
    if (_level.isNull())
        return clip;
    auto tag = GuiUtils::createClip("com.orvanta.jungle3rm.JackpotLevel");
    tag->gotoAndStop("#" + _level);
    clip->addChild(tag);
    return clip;
}

Ref<ReelSymbolDefinition> SlotRoomManagerJungle3RM::createSymbolDefinition(
    Ref<SymbolId> symbolId, Text linkage, bool isPlain)
{
    auto name = symbolId->symbolName.view();
    if (!name.starts_with(kJackpot))
        return MechanicRoomManager::createSymbolDefinition(symbolId, linkage, isPlain);
    // The plain symbol gets no level and so no tag. Otherwise one separator after the seven
    // letters is skipped: from a name such as "JACKPOT.MINI", substr(8) leaves "MINI", which
    // createClip() turns into the label "#MINI".
    return make<ReelSymbolDefinitionJungle3RM>(
        symbolId, linkage, name == kJackpot ? Text(nullptr) : Text(name.substr(kJackpot.size() + 1)));
}

bool ReelsManagerJungle3RM::isSpecialReel(int reelNumber)
{
    if (auto replaced = notifyAspect<bool>(machine.hook("isJackpotOnReel"), reelNumber))
        return *replaced;
    auto isJackpot = [](const Text& name) { return name.view().find(kJackpot) != std::string_view::npos; };
    if (SlotView::currentView() == SlotView::Main)
        return isJackpot(_spinResult->getSymbolAt(reelNumber, 1));
    return std::ranges::any_of((*_spinResult->resultReels)[reelNumber]->items(), isJackpot);
}

std::optional<int> ReelsManagerJungle3RM::reelHeardInQuickStop()
{
    int reel = ReelsManagerUtils::findLastReelStartsWith(Text(kJackpot));
    // A negative index means that no such reel was found.
    return reel < 0 ? std::nullopt : std::optional(reel);
}
