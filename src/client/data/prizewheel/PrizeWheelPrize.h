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

// The prize on one segment of the wheel.
class PrizeWheelPrize : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Ref<PrizeWheelPrizeType> prizeType;
    // The multiplier or the number of spins, depending on the type.
    RECEIVED double amount = 0;
    // The name of the prize's artwork.
    RECEIVED Text programName;
    RECEIVED Ref<MiniGame> miniGame;

    // Reads the prize from the server's JSON. Throws an error if the type is unknown.
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override
    {
        BaseOrvixRPCObject::fromJSONObject(jsonObject);
        prizeType = PrizeWheelPrizeType::from(jsonObject->getString("prizeType"));
        return this;
    }

    // Returns whether both prizes have the same type. Their other values are not compared.
    bool equals(Ref<PrizeWheelPrize> other) const { return other && other->prizeType == prizeType; }
    // Returns a copy without the program name and the mini-game.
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
