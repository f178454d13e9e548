#include "v00/ui/slot/rooms/fire/FireMachine.h"

#include "common/gui/GuiUtils.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"

constexpr const char *kBurning = "_F", *kCanBurn[] = {"H1", "H2", "L1", "L2", "L3"};

Ref<RaraClip> ReelSymbolDefinitionFire::createClipImpl()
{
    auto clip = ReelSymbolDefinition::createClipImpl();
    if (_isOnFire)
        clip->addChild(GuiUtils::createClip("com.orvanta.fire.Flames"));
    return clip;
}

void SlotRoomManagerFire::registerOwnSymbols()
{
    for (Text name : kCanBurn)
        SymbolId::put(make<SymbolId>(name + kBurning, SymbolId::getByName(name)->type));
    SymbolId::put(make<SymbolId>(SymbolId::Wild2->symbolName + kBurning, SymbolType::Low));
    SymbolId::put(make<SymbolId>(FireRoom::FIRE_SYMBOL_NAME));
}

void SlotRoomManagerFire::putOwnDefinitions(Ref<SymbolBitmapRepository> repository)
{
    putDefinition("X", machine->linkage("Empty"), true);
    for (auto* name : kCanBurn)
        addSymbolToRepository(repository, SymbolId::getByName(name), machine->linkage(name));
}

void SlotRoomManagerFire::addSymbolToRepository(
    Ref<SymbolBitmapRepository> repository, Ref<SymbolId> symbolId, Text linkageName)
{
    repository->putSymbolDefinition(make<ReelSymbolDefinitionFire>(symbolId, linkageName));
    repository->putSymbolDefinition(
        make<ReelSymbolDefinitionFire>(SymbolId::getByName(symbolId->symbolName + kBurning), linkageName, true));
}

bool ReelsManagerFire::isSpecialReel(int reelNumber)
{
    if (auto replaced = notifyAspect<bool>(hook("isFireOnReel"), this, reelNumber))
        return *replaced;
    return std::ranges::all_of(_spinResult->getReelSymbols(reelNumber)->items(), [](auto& symbol) {
        return symbol->symbolName == FireRoom::FIRE_SYMBOL_NAME || symbol->type == SymbolType::Wild
            || symbol->symbolName.view().find(kBurning) != std::string_view::npos;
    });
}
