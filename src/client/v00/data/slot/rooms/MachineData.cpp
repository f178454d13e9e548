/*
 * Implements the lookups and decisions that room states, free spins, login data and bonus games of
 * several machines make on the data they received. Room states with a bonus game ask that game
 * whether the spin session may end. Login data turns lists of weights into random draws, building
 * its map on first use. The poker hand finishes its own parsing and finds its pay in a table by
 * enum ordinal.
 */
#include "data/slot/ScoreJackpot.h"
#include "v00/data/slot/bonusGames/JacksOrBetterGame.h"
#include "v00/data/slot/bonusGames/LuckyBoxGame.h"
#include "v00/data/slot/rooms/DerbyRaceData.h"
#include "v00/data/slot/rooms/MachineFreeSpinsData.h"
#include "v00/data/slot/rooms/MachineRoomStates.h"
#include "v00/ui/slot/rooms/OlderMachineExtraData.h"
#include "v00/ui/slot/rooms/twentynudge/extradata/TwentyNudgeLoginExtraData.h"

// ---- Room states ----

Ref<OrvixRPCObject> FireworksRoomState::fromJSONObject(Ref<JSONObject> jsonObject)
{
    RoomState::fromJSONObject(jsonObject);
    // Parsed by hand, since reelWildValues isn't a RECEIVED field.
    reelWildValues = JSONUtils::parseVectorOfStringVectors(jsonObject->getArray("reelWildValues"));
    return this;
}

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

// Anything but BIG, null included, gets the small amount.
double TripleWildRoomState::getJackpotAmountByType(Ref<TripleWildJackpotType> jackpotType) const
{
    return jackpotType == TripleWildJackpotType::BIG ? bigJackpotAmount : smallJackpotAmount;
}

Ref<Object> NYCRoomState::getBonusGame() { return luckyBoxGame; }

// A missing box game doesn't hold the session open, but an unfinished one does.
bool NYCRoomState::isSpinSessionFinished()
{
    return RoomState::isSpinSessionFinished() && (!luckyBoxGame || luckyBoxGame->gameOver);
}

Ref<Object> HarvaleRoomState::getBonusGame() { return bonusGame; }

bool HarvaleRoomState::isSpinSessionFinished()
{
    return RoomState::isSpinSessionFinished() && (!bonusGame || bonusGame->gameOver());
}

Ref<DerbyRacerData> DerbyRoomState::getRacerData(int index) const
{
    return derbyRacerDatas && index >= 0 && index < derbyRacerDatas->size() ? (*derbyRacerDatas)[index] : nullptr;
}

// ---- Free spins ----

bool HotFreeSpinsData::isSpinHasNewSlot(int index) const
{
    // Index 0 is answered first, so that the list isn't read at -1.
    return index == 0 || (*freeSpinsOrder)[index] != (*freeSpinsOrder)[index - 1];
}

// Counts the entries equal to this machine for the total, and measures the position from its first
// entry, so a machine's spins must stand together in the list. For A, B, B and index 2, the
// position is 2 - 1 + 1 = 2 and the count is 2, giving "#22".
Text HotFreeSpinsData::getSpinCountFrameLabelForIndex(int index) const
{
    Text slot = (*freeSpinsOrder)[index];
    int count = 0;
    for (auto other : freeSpinsOrder)
        count += other == slot;
    return Text("#") + (index - freeSpinsOrder->indexOf(slot) + 1) + count;
}

// ---- What a login tells ----

double TripleWildLoginExtraData::getFactorFromTotalBet(Ref<TripleWildJackpotType> jackpotType) const
{
    return jackpotType == TripleWildJackpotType::BIG ? bigJackpotFactorFromTotalBet : smallJackpotFactorFromTotalBet;
}

// A null list gives an empty result, and null entries are left out.
static Ref<WeightList> weightListOf(const Ref<List<Ref<TwentyNudgeNudgeWeight>>>& weights)
{
    auto list = make<WeightList>();
    for (int i = 0; weights && i < weights->size(); ++i)
        if (auto weight = (*weights)[i])
            list->addItem(weight);
    return list;
}

Text TwentyNudgeLoginExtraData::getNudgeIndicatorForSymbol(Text symbolName)
{
    // Built once and kept, so later changes to nudgeWeightLists have no effect.
    if (!_indicators) {
        auto all = make<Map<Text, Ref<WeightList>>>();
        for (int i = 0; nudgeWeightLists && i < nudgeWeightLists->size(); ++i)
            if (auto entry = (*nudgeWeightLists)[i])
                all->set(entry->symbolName, weightListOf(entry->weights));
        _indicators = all;
    }
    // Draws anew on each call, so two calls for one symbol can differ. A symbol that has no entry
    // gives null.
    auto list = _indicators->get(symbolName);
    return list ? as<TwentyNudgeNudgeWeight>(list->randomValue())->value : nullptr;
}

// ---- Bonus games ----

struct PokerPay {
    const char* displayName;
    double factor;
};

static PokerPay pokerPays[] = {{"Royal Flush", 8}, {"Straight Flush", 1.6}, {"Four of a Kind", 0.6},
    {"Full House", 0.32}, {"Flush", 0.2}, {"Straight", 0.16}, {"Three of a Kind", 0.12}, {"Two Pair", 0.08},
    {"Jacks or Better", 0.04}};

Text PokerWinningHand::displayName() const { return pokerPays[ordinal()].displayName; }
int PokerWinningHand::order() const { return int(std::size(pokerPays)) - ordinal(); }
double PokerWinningHand::factor() const { return pokerPays[ordinal()].factor; }
// Alters the shared table, and thus the pay of this rank for all hands.
void PokerWinningHand::setFactor(double factor) { pokerPays[ordinal()].factor = factor; }

Ref<OrvixRPCObject> JacksOrBetterHand::fromJSONObject(Ref<JSONObject> jsonObject)
{
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    for (int i = 0; _cardsIds && i < _cardsIds->size(); ++i)
        --_cardsIds[i];
    setWinningType(jsonObject->getString("winningType"));
    return this;
}
