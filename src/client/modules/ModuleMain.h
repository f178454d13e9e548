#pragma once

#include "runtime/Runtime.h"

class RaraClip;
class RoomContextBase;

// Connects the module features to the program, at every start, before the main context is built. Their classes are
// named in tables (see ModuleClasses), so that scripts can replace each of them.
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

// Connects module features that were added later: views, and classes that watch the device.
class ModuleMainExt : public Object {
    CLASS()
public:
    static void run();
};

// Registers the slot machines that the modules add.
class ModuleSlotRoomContextHelper : public Object {
    CLASS()
public:
    static void install();
};

// Shows testers the last mini-game or a sticker album, depending on the edition, when they press the back-quote key.
class BackQuoteHelper : public Object {
    CLASS()
public:
    void run();
};

// Provides the tasks that the modules run before the main context is built. Scripts add their own tasks to the sequence
// when "TaskSequence.Starting_ModulesPostInit" is notified.
class ModulesPostInitTaskImpl : public Object {
    CLASS()
public:
    static void register_();
};
