#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"
#include "runtime/Enum.h"

class MiniGame;

class PrizeWheelPrizeType : public Enum {
    CLASS()
public:
    static Constant<PrizeWheelPrizeType> Multiplier, ExtraSpins, FreeSpins, MiniGame;
    static Ref<PrizeWheelPrizeType> from(Text name) { return constantNamed<PrizeWheelPrizeType>(name); }
};

// One slot of a wheel.
class PrizeWheelPrize : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Ref<PrizeWheelPrizeType> prizeType;
    // The multiplier, or the number of spins.
    RECEIVED double amount = 0;
    // Chooses its art.
    RECEIVED Text programName;
    RECEIVED Ref<MiniGame> miniGame;

    // A prize of an unknown type is an error.
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override
    {
        BaseOrvixRPCObject::fromJSONObject(jsonObject);
        prizeType = PrizeWheelPrizeType::from(jsonObject->getString("prizeType"));
        return this;
    }

    // By the type alone.
    bool equals(Ref<PrizeWheelPrize> other) const { return other && other->prizeType == prizeType; }
    // Without its art and its mini-game.
    Ref<PrizeWheelPrize> clone() const
    {
        auto copy = make<PrizeWheelPrize>();
        copy->id = id;
        copy->prizeType = prizeType;
        copy->amount = amount;
        return copy;
    }
    double computePrize(double bet) const { return prizeType == PrizeWheelPrizeType::Multiplier ? bet * amount : bet; }
};
