#pragma once

#include "runtime/Runtime.h"

class RaraClip;
class RoomContextBase;

// Connects the modules with the program at every start. Modules are features that scripts can replace, so their classes
// are found by name, in tables (see ModuleClasses).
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

// Connects more modules with the program: views, and classes that watch the device.
class ModuleMainExt : public Object {
    CLASS()
public:
    static void run();
};

// Registers additional slot machines. They belong to the modules, the features that scripts can replace.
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

// Provides the tasks that the modules run before the main objects of the application start. Scripts add their own tasks
// to the sequence when "TaskSequence.Starting_ModulesPostInit" is notified.
class ModulesPostInitTaskImpl : public Object {
    CLASS()
public:
    static void register_();
};
