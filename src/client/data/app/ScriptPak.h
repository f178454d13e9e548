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
    // Null when there is none.
    static Ref<ScriptPak> findById(Ref<List<Ref<ScriptPak>>> paks, double id);
    // Those that are there, in their order.
    Ref<List<Text>> getUrls() const;
    bool isTagListEmptyOrContains(Text tag) const { return !tags || tags->isEmpty() || tags->contains(tag); }
};

// Which scripts shall run now.
class RuntimePakScriptsRequest : public BaseOrvixRPCObject {
    CLASS()
};

class RuntimePakScriptsResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<ScriptPak>>> scripts;
};
