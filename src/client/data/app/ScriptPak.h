#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// The part of the application that loads a package of scripts and runs them.
class ScriptPakLevel : public Enum {
    CLASS()
public:
    static Constant<ScriptPakLevel> Boot, Application, Lobby, Room, Runtime, Module;
};

// A package of scripts that the server wants the client to run.
class ScriptPak : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text name;
    RECEIVED Ref<ScriptPakLevel> level;
    RECEIVED Text pakUrl, pakUrl1, pakUrl2;
    RECEIVED Ref<List<Text>> tags;
    RECEIVED Text testName;

    static Ref<List<Ref<ScriptPak>>> filterByLevel(Ref<List<Ref<ScriptPak>>> paks, Ref<ScriptPakLevel> level);
    // Returns the package with this id, or null if there is none.
    static Ref<ScriptPak> findById(Ref<List<Ref<ScriptPak>>> paks, double id);
    // Returns the addresses of the package's files, without empty ones.
    Ref<List<Text>> getUrls() const;
    bool isTagListEmptyOrContains(Text tag) const { return !tags || tags->isEmpty() || tags->contains(tag); }
};

// Asks the server which scripts the client shall run now.
class RuntimePakScriptsRequest : public BaseOrvixRPCObject {
    CLASS()
};

class RuntimePakScriptsResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<ScriptPak>>> scripts;
};
