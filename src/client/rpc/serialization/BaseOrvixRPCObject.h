#pragma once

#include "rpc/CallTimes.h"
#include "rpc/serialization/JSONObject.h"
#include "rpc/serialization/OrvixRPCObject.h"

class HashMap;

// The base of all requests and answers, and of what they are made of. A subclass declares its fields, and is read,
// written and reached by name:
//
//     class RouletteBet : public BaseOrvixRPCObject {
//         CLASS()
//     public:
//         WIRE int betGroup = -1;                          // read and written
//         RECEIVED Ref<BasicUser> player;                  // only read
//         RECEIVED Ref<List<Ref<RouletteLike>>> likes;
//         SENT_AS("amount") double betAmount = 0;          // only written
//     };
//
// They are read and written in the order of their declaration, after the base's. A key that isn't there leaves its
// field as it was made; a null makes it null, 0 or false, but leaves a list, a map and a NaN as they were made. The
// type says how a value is read: other wire objects by their type ids, enumerations by the names of their constants, a
// Ref<Record> or Value as plain values, lists and maps of all of these. A real that is no finite number is an error.
//
// Its type id stands in the table of a library (services/rpc). What any object carries beyond its fields is its
// appendix.
class BaseOrvixRPCObject : public Object, public virtual OrvixRPCObject {
    CLASS(scriptable except getAppendixValue)
public:
    virtual void putAppendix(Text key, Value value);
    // Adds what the server put there.
    virtual void __parseAppendix(Ref<JSONObject> jsonObject);
    // Null before something was put there.
    PROPERTY virtual Ref<HashMap> appendix() { return _appendix; }
    virtual Value getAppendixValue(Text key, Value defaultValue = nullptr);

    Ref<JSONObject> toJSONObject() override;
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
    Text getOrvixId() override;

    // Of the call whose answer brought the object, or, for a request that was sent, of its own call.
    UNLISTED CallTimes callTimes() const { return _callTimes; }
    UNLISTED void setCallTimes(CallTimes times) { _callTimes = times; }

    // The member of that name; only without one, what the appendix has.
    static Value propertyOrAppendix(Ref<BaseOrvixRPCObject> object, Text propertyId, Value defaultValue = nullptr);

protected:
    virtual Ref<JSONObject> asJSONObject(Ref<OrvixRPCObject> value);
    // Of wire objects, constants and plain values.
    virtual Ref<JSONArray> asJSONArray(Value iterable);
    // A date-time is kept as its milliseconds since 1970 in UTC.
    virtual double millisToDate(double milliseconds) { return milliseconds; }

private:
    Ref<HashMap> _appendix;
    CallTimes _callTimes = CallTimes::current();
};
