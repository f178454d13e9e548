#pragma once

#include "runtime/Runtime.h"

class RaraClip;
class RoomContextBase;

// Plugs the module features into the program, at every start, before the main context is built. It names their classes
// in tables (ModuleClasses), so that a script can take the place of each.
class ModuleMain : public Object {
    CLASS()
public:
    void runMain();

private:
    static void startFeatureModels();
    static void registerRoomBeans();
    static void addSlotRoomBeans(Ref<RoomContextBase> context);
    static void addTableRoomBeans(Ref<RoomContextBase> context);
    static void registerMiniGames();
    static void registerInboxEntries();
    static void registerTesterHooks();
    static void testCoinsLauncher(Ref<RaraClip> clip);
    static void testEnergyLauncher(Ref<RaraClip> clip);
};

// What was added to the entry later: views, and what watches the device.
class ModuleMainExt : public Object {
    CLASS()
public:
    static void run();
};

// Adds the modules' machines to the catalogue.
class ModuleSlotRoomContextHelper : public Object {
    CLASS()
public:
    static void install();
};

// What the back-quote key does for testers.
class BackQuoteHelper : public Object {
    CLASS()
public:
    void run();
};

// Gives start-up what the modules do before the main context is built: a sequence to which scripts add their steps, at
// the hook "TaskSequence.Starting_ModulesPostInit".
class ModulesPostInitTaskImpl : public Object {
    CLASS()
public:
    static void register_();
};
