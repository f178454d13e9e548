/*
 * Derives the answers about a player's slot state from two spins, the regular one in `spinData`
 * and the one inside `freeSpinsData`, either of which can be missing. The methods for the current
 * spin try the free spin first and fall back to the regular one, while those for the regular spin
 * leave the free spin's result aside. Nothing is cached, so each answer follows the fields as they
 * are at the call.
 */
#include "data/lobby/RoomState.h"

#include "data/app/SystemParam.h"
#include "data/slot/FreeSpinsData.h"

// ---- The spin in play ----

Ref<SpinData> RoomState::getCurrentSpinData() const
{
    return freeSpinsData && freeSpinsData->spinData ? freeSpinsData->spinData : spinData;
}

Ref<SpinResult> RoomState::getCurrentSpinResult() const
{
    // The free spin counts here only once it has a result. Until then this returns the regular
    // spin's result, although `getCurrentSpinData` already returns the free spin.
    if (hasFreeSpinsDataSpinResult())
        return freeSpinsData->spinData->spinResult;
    return spinData ? spinData->spinResult : nullptr;
}

bool RoomState::hasPerformedSpinBefore() const { return bool(getCurrentSpinResult()); }

bool RoomState::wasLastSpinAcknowledged() const
{
    auto current = getCurrentSpinData();
    return !current || !current->respinRequired;
}

// ---- The regular spin ----

double RoomState::getRegularSpinWinAmount() const
{
    return spinData && spinData->spinResult ? spinData->spinResult->winAmount : 0;
}

bool RoomState::isStartingNewSpinSession() const { return !spinData || !spinData->respinRequired; }

bool RoomState::isSpinSessionFinished()
{
    // Without a regular spin the session counts as finished, and `freeSpinsData` isn't looked at.
    return !spinData || (!spinData->respinRequired && !isFreeSpinsActiveAndHasMoreSpins());
}

// ---- Free spins ----

bool RoomState::isFreeSpinsEnabled() const { return bool(freeSpinsData); }

bool RoomState::isFreeSpinsFirstActivation() const { return freeSpinsData && freeSpinsData->isFirstActivation(); }

bool RoomState::hasFreeSpinsDataSpinResult() const
{
    return freeSpinsData && freeSpinsData->spinData && freeSpinsData->spinData->spinResult;
}

bool RoomState::isFreeSpinEnabledAndHasResult() const { return hasFreeSpinsDataSpinResult(); }

bool RoomState::isFreeSpinsActiveAndHasMoreSpins() const { return freeSpinsData && !freeSpinsData->isFinished(); }

bool RoomState::isFreeSpinsHasResultAndMoreSpins() const
{
    return hasFreeSpinsDataSpinResult() && isFreeSpinsActiveAndHasMoreSpins();
}

// ---- Named values ----

bool RoomState::hasProperty(Text key) const { return bool(Property::find(properties, key)); }

Text RoomState::getProperty(Text key, Text defaultValue) const
{
    return Property::textOf(properties, key, defaultValue);
}

int RoomState::getPropertyInt(Text key, int defaultValue) const
{
    return Property::integerOf(properties, key, defaultValue);
}

double RoomState::getPropertyNumber(Text key, double defaultValue) const
{
    return Property::numberOf(properties, key, defaultValue);
}
