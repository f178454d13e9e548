#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class BasicUser;
class FreeSpinsData;
class Property;
class RoomStateMatch;
class RoomStateSwappableReelsData;
class RoomStateSwappableSymbolData;
class SpinData;
class SpinResult;

// Base class for additional data that some slot machines keep from one spin to the next.
class RoomStateExtraData : public BaseOrvixRPCObject {
    CLASS()
};

// The player's state in a slot room, as the server has stored it. The room login and each spin return it. Any part can
// be missing.
class RoomState : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<BasicUser> user;
    RECEIVED double roomId = 0;
    // The latest regular spin, which can include respins.
    RECEIVED Ref<SpinData> spinData;
    RECEIVED Ref<FreeSpinsData> freeSpinsData;
    RECEIVED Ref<List<Ref<Property>>> properties;
    RECEIVED Ref<RoomStateMatch> roomStateMatch;
    RECEIVED Ref<RoomStateExtraData> extraData;
    RECEIVED Ref<RoomStateSwappableSymbolData> roomStateSwappableSymbolData;
    RECEIVED Ref<RoomStateSwappableReelsData> roomStateSwappableReelsData;

    // ---- The current spin. This is the free spin if there is one, otherwise the regular spin ----
    Ref<SpinData> getCurrentSpinData() const;
    Ref<SpinResult> getCurrentSpinResult() const;
    bool hasPerformedSpinBefore() const;
    // Whether the latest spin doesn't require a respin.
    bool wasLastSpinAcknowledged() const;

    // ---- The regular spin ----
    double getRegularSpinWinAmount() const;
    bool isStartingNewSpinSession() const;
    // Whether the spin and all respins and free spins that followed are over. In machines with a bonus game, the bonus
    // game must be over, too.
    virtual bool isSpinSessionFinished();
    virtual Ref<Object> getBonusGame() { return nullptr; }

    // ---- Free spins ----
    bool isFreeSpinsEnabled() const;
    // Whether the player has won free spins but not played any yet.
    bool isFreeSpinsFirstActivation() const;
    bool hasFreeSpinsDataSpinResult() const;
    bool isFreeSpinEnabledAndHasResult() const;
    // Returns whether free spins are active and not all of them have been played. A respin that is still required
    // counts as a free spin.
    bool isFreeSpinsActiveAndHasMoreSpins() const;
    bool isFreeSpinsHasResultAndMoreSpins() const;

    // ---- Properties of the slot machine. The functions for numbers throw an error if the value is not a number ----
    Ref<List<Ref<Property>>> getProperties() const { return properties; }
    bool hasProperty(Text key) const;
    Text getProperty(Text key, Text defaultValue = nullptr) const;
    int getPropertyInt(Text key, int defaultValue = 0) const;
    double getPropertyNumber(Text key, double defaultValue = 0) const;
};
