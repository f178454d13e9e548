#pragma once

#include "rpc/serialization/JSONObject.h"
#include "rpc/serialization/OrvixRPCObject.h"

class ClassInitializer;

// The classes of wire objects by their type ids, for the whole process. A later registration of a class or an id
// replaces the one before.
//
// Reading an object notifies the hook "OrvixRPCObject.Aspect." and its type id: in phase 1 before the object reads
// its fields, in phase 2 after it. A listener may change the JSON, add to the appendix, or end the reading.
class OrvixRPCObjectRepository : public Object {
    CLASS()
public:
    // Makes one object at once, so that a class which can't be made fails here.
    static void registerDTO(Ref<Object> wireClass, Text typeId);

    // A new object of that type; UNKNOWN_RPC_OBJECT when there is none.
    static Ref<OrvixRPCObject> forServerType(Text typeId);
    // The object read; UNKNOWN_RPC_OBJECT, or null when a listener ended the reading.
    static Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject);
    // Appends the elements, without those of unknown types, and answers the list.
    static Ref<ListBase> fromJSONArray(Ref<ListBase> vector, Ref<JSONArray> jsonArray);

    // Null, and an error that developers see, for a class that was never registered.
    static Text getOrvixId(Ref<OrvixRPCObject> object);
    static Text getAspectName(Ref<OrvixRPCObject> object);
    // Whether an object of that type could be read.
    static bool isRegistered(Text typeId);

    // With the type id.
    PROPERTY static Ref<Signal<Text>> TYPE_ID_NOT_REGISTERED();
    PROPERTY static Ref<OrvixRPCObject> UNKNOWN_RPC_OBJECT();
};

// Stands for a type id that nobody has registered.
class Unknown_OrvixRPCObject : public Object, public virtual OrvixRPCObject {
    CLASS()
public:
    Ref<JSONObject> toJSONObject() override { return nullptr; }
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject>) override { return nullptr; }
    Text getOrvixId() override { return nullptr; }
};
