/*
 * Registers symbols in pairs, plain and burning, and tells when a whole reel is on fire. The
 * suffix below links the two: it finds a symbol's burning version when the definitions are
 * created, and recognises burning symbols in the spin result.
 */
#include "v00/ui/slot/rooms/fire/FireMachine.h"

#include "common/gui/GuiUtils.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"

constexpr const char* kBurning = "_F";

Ref<RaraClip> ReelSymbolDefinitionFire::createClipImpl()
{
    auto clip = ReelSymbolDefinition::createClipImpl();
    if (_isOnFire)
        clip->addChild(GuiUtils::createClip("com.orvanta.fire.Flames"));
    return clip;
}

Ref<ReelSymbolDefinition> SlotRoomManagerFire::createSymbolDefinition(
    Ref<SymbolId> symbolId, Text linkage, bool isPlain)
{
    // findByName serves as the test for a burning version: "H1" gets a pair only if "H1_F" is
    // known. Wilds never get one.
    if (symbolId->type == SymbolType::Wild || !SymbolId::findByName(symbolId->symbolName + kBurning))
        return MechanicRoomManager::createSymbolDefinition(symbolId, linkage, isPlain);
    addSymbolToRepository(SymbolBitmapRepository::getInstance(), symbolId, linkage);
    // Null, because both definitions have already been put into the repository.
    return nullptr;
}

void SlotRoomManagerFire::addSymbolToRepository(
    Ref<SymbolBitmapRepository> repository, Ref<SymbolId> symbolId, Text linkageName)
{
    repository->putSymbolDefinition(make<ReelSymbolDefinitionFire>(symbolId, linkageName));
    // Uses the linkage of the plain symbol, so the burning one is the same picture with the flames
    // on top.
    repository->putSymbolDefinition(
        make<ReelSymbolDefinitionFire>(SymbolId::getByName(symbolId->symbolName + kBurning), linkageName, true));
}

bool ReelsManagerFire::isSpecialReel(int reelNumber)
{
    // Tests whether the hook has answered, not what it said, so an answer of false also counts.
    if (auto replaced = notifyAspect<bool>(machine.hook("isFireOnReel"), reelNumber))
        return *replaced;
    // One symbol that does not burn is enough to fail: "H1_F", "FIRE" and a wild make the reel
    // special, "H1_F", "FIRE" and "H2" do not.
    return std::ranges::all_of(_spinResult->getReelSymbols(reelNumber)->items(), [](auto& symbol) {
        return symbol->symbolName == FireRoom::FIRE_SYMBOL_NAME || symbol->type == SymbolType::Wild
            || symbol->symbolName.view().find(kBurning) != std::string_view::npos;
    });
}
