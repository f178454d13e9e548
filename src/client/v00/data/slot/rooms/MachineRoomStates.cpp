/*
 * Answers questions about the state of several rooms: which symbols are wild on a reel, how high a
 * jackpot is, and whether a bonus game still keeps the spin session open.
 */
#include "v00/data/slot/rooms/MachineRoomStates.h"

#include "v00/data/slot/bonusGames/JacksOrBetterGame.h"
#include "v00/data/slot/bonusGames/LuckyBoxGame.h"

Ref<OrvixRPCObject> FireworksRoomState::fromJSONObject(Ref<JSONObject> jsonObject)
{
    // The base class reads the other fields, so both steps are needed.
    RoomState::fromJSONObject(jsonObject);
    reelWildValues = JSONUtils::parseVectorOfStringVectors(jsonObject->getArray("reelWildValues"));
    return this;
}

// Builds a new list on each call. reelNumber is the index itself, counted from 0 and not checked
// here.
Ref<List<Ref<SymbolId>>> FireworksRoomState::getWildSymbolIdsForReel(int reelNumber) const
{
    auto wilds = make<List<Ref<SymbolId>>>();
    for (auto name : (*reelWildValues)[reelNumber])
        wilds->push(SymbolId::getByName(name));
    return wilds;
}

Ref<TripleWildJackpotType> TripleWildJackpotType::fromName(Text name)
{
    for (auto type : constantsOf<TripleWildJackpotType>())
        if (type->name() == name)
            return type;
    return nullptr;
}

double TripleWildRoomState::getJackpotAmountByType(Ref<TripleWildJackpotType> jackpotType) const
{
    return jackpotType == TripleWildJackpotType::BIG ? bigJackpotAmount : smallJackpotAmount;
}

Ref<Object> NYCRoomState::getBonusGame() { return luckyBoxGame; }

bool NYCRoomState::isSpinSessionFinished()
{
    return RoomState::isSpinSessionFinished() && (!luckyBoxGame || luckyBoxGame->gameOver);
}

Ref<Object> HarvaleRoomState::getBonusGame() { return bonusGame; }

// gameOver() requires that no rounds are left and the current hand is finished.
bool HarvaleRoomState::isSpinSessionFinished()
{
    return RoomState::isSpinSessionFinished() && (!bonusGame || bonusGame->gameOver());
}
