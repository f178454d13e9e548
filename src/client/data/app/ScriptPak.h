#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Which part of the program loads the package.
class ScriptPakLevel : public Enum {
    CLASS()
public:
    static Constant<ScriptPakLevel> Boot, Application, Lobby, Room, Runtime, Module;
};

// Scripts that the server wants to have run.
class ScriptPak : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text name;
    RECEIVED Ref<ScriptPakLevel> level;
    RECEIVED Text pakUrl, pakUrl1, pakUrl2;
    RECEIVED Ref<List<Text>> tags;
    RECEIVED Text testName;

    // Those of the level.
    static Ref<List<Ref<ScriptPak>>> filterByLevel(Ref<List<Ref<ScriptPak>>> paks, Ref<ScriptPakLevel> level);
    // Those that are there, in their order.
    Ref<List<Text>> getUrls() const;
};
