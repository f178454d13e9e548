#include "data/lobby/RoomState.h"

#include "common/utils/ListSearch.h"
#include "data/app/SystemParam.h"
#include "data/slot/FreeSpinsData.h"

// ---- The spin in play ----

Ref<SpinData> RoomState::getCurrentSpinData() const
{
    return freeSpinsData && freeSpinsData->spinData ? freeSpinsData->spinData : spinData;
}

Ref<SpinResult> RoomState::getCurrentSpinResult() const
{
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

static Ref<Property> propertyIn(const Ref<List<Ref<Property>>>& properties, const Text& key)
{
    return firstIn(properties, [&](const Property& property) { return property.key == key; });
}

static double numberIn(const Text& value, double (*parse)(std::string_view), const char* kind, const Text& key)
{
    double number = parse(value.view());
    if (std::isnan(number))
        throw Error("Illegal " + Text(kind) + " value for property '" + key + "' - " + value);
    return number;
}

bool RoomState::hasProperty(Text key) const { return bool(propertyIn(properties, key)); }

Text RoomState::getProperty(Text key, Text defaultValue) const
{
    auto property = propertyIn(properties, key);
    return property ? property->value : defaultValue;
}

int RoomState::getPropertyInt(Text key, int defaultValue) const
{
    Text value = getProperty(key);
    return value.isNull() ? defaultValue : toInt32(numberIn(value, leadingInteger, "int", key));
}

double RoomState::getPropertyNumber(Text key, double defaultValue) const
{
    Text value = getProperty(key);
    return value.isNull() ? defaultValue : numberIn(value, leadingNumber, "Number", key);
}
