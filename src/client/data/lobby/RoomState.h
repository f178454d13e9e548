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

// Machines extend it with what they keep between spins.
class RoomStateExtraData : public BaseOrvixRPCObject {
    CLASS()
};

// Where the player stands in a slot room, as the server keeps it. The room's login brings one, and each spin a new one.
// Any part may be missing.
class RoomState : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<BasicUser> user;
    RECEIVED double roomId = 0;
    // The regular spin with its respins.
    RECEIVED Ref<SpinData> spinData;
    RECEIVED Ref<FreeSpinsData> freeSpinsData;
    RECEIVED Ref<List<Ref<Property>>> properties;
    RECEIVED Ref<RoomStateMatch> roomStateMatch;
    RECEIVED Ref<RoomStateExtraData> extraData;
    RECEIVED Ref<RoomStateSwappableSymbolData> roomStateSwappableSymbolData;
    RECEIVED Ref<RoomStateSwappableReelsData> roomStateSwappableReelsData;

    // ---- The spin in play: the free one if there is any, else the regular one ----
    Ref<SpinData> getCurrentSpinData() const;
    Ref<SpinResult> getCurrentSpinResult() const;
    bool hasPerformedSpinBefore() const;
    // No respin is due.
    bool wasLastSpinAcknowledged() const;

    // ---- The regular spin ----
    double getRegularSpinWinAmount() const;
    bool isStartingNewSpinSession() const;
    // With all that it has led to. A machine with a bonus game adds that the game must be over.
    virtual bool isSpinSessionFinished();
    virtual Ref<Object> getBonusGame() { return nullptr; }

    // ---- Free spins ----
    bool isFreeSpinsEnabled() const;
    // Won, and none played yet.
    bool isFreeSpinsFirstActivation() const;
    bool hasFreeSpinsDataSpinResult() const;
    bool isFreeSpinEnabledAndHasResult() const;
    // A respin that is due counts as one.
    bool isFreeSpinsActiveAndHasMoreSpins() const;
    bool isFreeSpinsHasResultAndMoreSpins() const;

    // ---- The machine's named values. One that is asked for as a number and is none raises an error ----
    Ref<List<Ref<Property>>> getProperties() const { return properties; }
    bool hasProperty(Text key) const;
    Text getProperty(Text key, Text defaultValue = nullptr) const;
    int getPropertyInt(Text key, int defaultValue = 0) const;
    double getPropertyNumber(Text key, double defaultValue = 0) const;
};
