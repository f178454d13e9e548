#pragma once

#include "rpc/serialization/JSONObject.h"
#include "rpc/serialization/OrvixRPCObject.h"

class ClassInitializer;

// Creates the objects of requests and responses (wire objects) by the type ids of their classes, which are registered
// for the whole process. Registering a class or an id again replaces the earlier registration.
//
// Each time an object is read, the hook "OrvixRPCObject.Aspect." + type id is called: in phase 1 before the object
// reads its fields, and in phase 2 afterwards. A listener of the hook can change the JSON, add values to the object, or
// stop the reading.
class OrvixRPCObjectRepository : public Object {
    CLASS()
public:
    // Registers a class of wire objects under its type id. Also creates one object at once, so that a class that can't
    // be used causes an error here.
    static void registerDTO(Ref<Object> wireClass, Text typeId);

    // Creates an object of this type. Returns UNKNOWN_RPC_OBJECT if the type isn't registered.
    static Ref<OrvixRPCObject> forServerType(Text typeId);
    // Reads a wire object from JSON. Returns UNKNOWN_RPC_OBJECT if the object's type isn't registered, and null if a
    // listener has stopped the reading.
    static Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject);
    // Appends the objects to the given list and returns it. Objects of unknown types are left out.
    static Ref<ListBase> fromJSONArray(Ref<ListBase> vector, Ref<JSONArray> jsonArray);

    // These functions return the type id of the object's class, and the name of the hook that is called when such an
    // object is read. They return null if the class was never registered. Developers also see an error then.
    static Text getOrvixId(Ref<OrvixRPCObject> object);
    static Text getAspectName(Ref<OrvixRPCObject> object);
    // Returns true if objects of this type can be read.
    static bool isRegistered(Text typeId);

    // Dispatched when an object has a type that isn't registered. Carries the type id.
    PROPERTY static Ref<Signal<Text>> TYPE_ID_NOT_REGISTERED();
    PROPERTY static Ref<OrvixRPCObject> UNKNOWN_RPC_OBJECT();
};

// Stands for objects whose type isn't registered.
class Unknown_OrvixRPCObject : public Object, public virtual OrvixRPCObject {
    CLASS()
public:
    Ref<JSONObject> toJSONObject() override { return nullptr; }
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject>) override { return nullptr; }
    Text getOrvixId() override { return nullptr; }
};
