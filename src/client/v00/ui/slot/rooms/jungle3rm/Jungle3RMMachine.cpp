#include "v00/ui/slot/rooms/jungle3rm/Jungle3RMMachine.h"

#include "common/gui/GuiUtils.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"

constexpr const char *kJackpot = "JACKPOT", *kLevels[] = {"MINI", "MINOR", "MEGA"};

static Text jackpotOf(const char* level) { return Text(kJackpot) + "_" + level; }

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

void SlotRoomManagerJungle3RM::registerOwnSymbols()
{
    for (auto* level : kLevels)
        SymbolId::put(make<SymbolId>(jackpotOf(level)));
    SymbolId::put(make<SymbolId>(kJackpot));
}

void SlotRoomManagerJungle3RM::putOwnDefinitions(Ref<SymbolBitmapRepository> repository)
{
    const std::pair<const char*, const char*> plain[] = {{"X", "Empty"}, {"H1", "H1"}, {"H2", "H2"}, {"H3", "H3"},
        {"L1", "L1"}, {"L2", "L2"}, {"L3", "L3"}, {"W1", "Wild"}, {"W2", "Wild2"}, {"W3", "Wild3"}};
    for (auto [name, clip] : plain)
        putDefinition(name, machine->linkage(clip), true);
    Text art = machine->linkage("Jackpot");
    repository->putSymbolDefinition(make<ReelSymbolDefinitionJungle3RM>(SymbolId::getByName(kJackpot), art));
    for (auto* level : kLevels)
        repository->putSymbolDefinition(
            make<ReelSymbolDefinitionJungle3RM>(SymbolId::getByName(jackpotOf(level)), art, level));
}

Ref<List<Ref<SymbolId>>> SlotRoomManagerJungle3RM::getSymbolsExcludedFromReels()
{
    if (auto replaced = notifyAspect<Ref<List<Ref<SymbolId>>>>(hook("getSymbolsExcludedFromReels"), this))
        return *replaced;
    auto symbols = MachineRoomManager::getSymbolsExcludedFromReels();
    for (auto* wild : {"W1", "W2", "W3"})
        symbols->push(SymbolId::getByName(wild));
    for (auto* level : kLevels)
        symbols->push(SymbolId::getByName(jackpotOf(level)));
    return symbols;
}

bool ReelsManagerJungle3RM::isSpecialReel(int reelNumber)
{
    if (auto replaced = notifyAspect<bool>(hook("isJackpotOnReel"), this, reelNumber))
        return *replaced;
    auto isJackpot = [](const Text& name) { return name.view().find(kJackpot) != std::string_view::npos; };
    if (SlotView::currentView() == SlotView::Main)
        return isJackpot(_spinResult->getSymbolAt(reelNumber, 1));
    return std::ranges::any_of((*_spinResult->resultReels)[reelNumber]->items(), isJackpot);
}
