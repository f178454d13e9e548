/*
 * Keeps the pay table that the poker enum reads by ordinal, and completes a received hand after
 * the base class has read its fields.
 */
#include "v00/data/slot/bonusGames/JacksOrBetterGame.h"

struct PokerPay {
    const char* displayName;
    double factor;
};

// Indexed by ordinal(), so the rows must follow the order of the enum's constants.
static PokerPay pokerPays[] = {{"Royal Flush", 8}, {"Straight Flush", 1.6}, {"Four of a Kind", 0.6},
    {"Full House", 0.32}, {"Flush", 0.2}, {"Straight", 0.16}, {"Three of a Kind", 0.12}, {"Two Pair", 0.08},
    {"Jacks or Better", 0.04}};

Text PokerWinningHand::displayName() const { return pokerPays[ordinal()].displayName; }
// Of nine rows, ordinal 0 gives 9 and ordinal 8 gives 1.
int PokerWinningHand::order() const { return int(std::size(pokerPays)) - ordinal(); }
double PokerWinningHand::factor() const { return pokerPays[ordinal()].factor; }
void PokerWinningHand::setFactor(double factor) { pokerPays[ordinal()].factor = factor; }

Ref<OrvixRPCObject> JacksOrBetterHand::fromJSONObject(Ref<JSONObject> jsonObject)
{
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    for (int i = 0; _cardsIds && i < _cardsIds->size(); ++i)
        --_cardsIds[i];
    setWinningType(jsonObject->getString("winningType"));
    return this;
}
