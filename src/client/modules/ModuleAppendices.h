#pragma once

#include "runtime/Runtime.h"

class AspectJoinPoint;
class BaseOrvixRPCObject;
class JSONObject;

// Reads the records that module features add to the server's responses: to the application login, to a slot room's
// login and to a spin. They are put into the response's appendix, a map for such additions, with null for a missing
// key. An entry that can't be read is left out. Lists are stored as an Array; read them with `listOf<T>()`.
class ModuleAppendices : public Object {
    CLASS()
public:
    static void install();

    static void putRecord(Ref<JSONObject> json, Text key, Ref<BaseOrvixRPCObject> object, Text name);
    static void putList(Ref<JSONObject> json, Text key, Ref<BaseOrvixRPCObject> object, Text name);

private:
    static void parseApplicationLogin(Ref<AspectJoinPoint> point);
    static void parseSlotRoomLogin(Ref<AspectJoinPoint> point);
    static void parseSpin(Ref<AspectJoinPoint> point);
};
