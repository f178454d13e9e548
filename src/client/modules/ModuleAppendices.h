#pragma once

#include "runtime/Runtime.h"

class AspectJoinPoint;
class BaseOrvixRPCObject;
class JSONObject;

// The server sends the records of module features as further keys of the answers to the application login, to a slot
// room's login and to a spin. They are put into the answer's appendix, null for a key that is not there. An entry that
// can't be read is left out. A list is an Array: whoever reads it takes `listOf<T>()`.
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
