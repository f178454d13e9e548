#pragma once

#include "rpc/CallTimes.h"
#include "rpc/serialization/JSONObject.h"
#include "rpc/serialization/OrvixRPCObject.h"

class HashMap;

// The base of all requests and responses, and of the objects in them. A subclass only has to declare its fields:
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
// Fields are read and written in the order of their declaration, after those of the base class. If a key is missing,
// the field keeps its initial value. If the value is null, the field becomes null, 0 or false; only lists, maps and
// reals that are NaN keep their initial value. The type of a field determines how its value is read: wire objects by
// their type ids, enumerations by the names of their constants, Ref<Record> and Value as plain values, and lists and
// maps of all of these. A real must be a finite number, or reading fails.
//
// The type id of each class is listed in the table of a library (see services/rpc). Values that an object carries in
// addition to its fields are in its appendix.
class BaseOrvixRPCObject : public Object, public virtual OrvixRPCObject {
    CLASS(scriptable except getAppendixValue)
public:
    virtual void putAppendix(Text key, Value value);
    // Reads the object's appendix from JSON: the values that the server has sent in addition to the object's fields.
    virtual void __parseAppendix(Ref<JSONObject> jsonObject);
    // The values that the object carries in addition to its fields. Null as long as there are none.
    PROPERTY virtual Ref<HashMap> appendix() { return _appendix; }
    virtual Value getAppendixValue(Text key, Value defaultValue = nullptr);

    Ref<JSONObject> toJSONObject() override;
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
    Text getOrvixId() override;

    // The times of the call to which this object belongs, as the request or as a part of the response.
    UNLISTED CallTimes callTimes() const { return _callTimes; }
    UNLISTED void setCallTimes(CallTimes times) { _callTimes = times; }

    // Returns the object's member with this name. If there is none, returns the value with this name that the object
    // carries in addition to its fields (in its appendix).
    static Value propertyOrAppendix(Ref<BaseOrvixRPCObject> object, Text propertyId, Value defaultValue = nullptr);

protected:
    virtual Ref<JSONObject> asJSONObject(Ref<OrvixRPCObject> value);
    // Converts a list to JSON. It can contain wire objects, enumeration constants and plain values.
    virtual Ref<JSONArray> asJSONArray(Value iterable);
    // Returns the time unchanged, because the program stores dates as milliseconds since 1970 in UTC.
    virtual double millisToDate(double milliseconds) { return milliseconds; }

private:
    Ref<HashMap> _appendix;
    CallTimes _callTimes = CallTimes::current();
};
