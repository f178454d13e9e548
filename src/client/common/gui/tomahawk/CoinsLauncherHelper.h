#pragma once

#include "runtime/Runtime.h"

class CoinsLauncherConfiguration;
class DisplayObject;
class TopBarCoinsLauncherTask;

// Lets coins fly from a button or panel to the balance, which counts up when the first coin arrives. The caller must
// have added the amount to the player's balance in the model before.
//
//     CoinsLauncherHelper::moveCoinsToTopBar(collectButton->raraClip());
class CoinsLauncherHelper : public Object {
    CLASS()
public:
    static void moveCoinsToTopBar(Ref<DisplayObject> source, Function<void()> onComplete = nullptr);
    // Returns a task that lets coins fly from the source to the balance. The source's client property
    // "_coinsLauncher_configurationClassName" can name another configuration than the default; for
    // createTopBarCoinsLauncherTask(), the caller names it.
    static Ref<TopBarCoinsLauncherTask> createDefaultTopBarCoinsLauncher(Ref<DisplayObject> source);
    static Ref<TopBarCoinsLauncherTask> createTopBarCoinsLauncherTask(
        Ref<DisplayObject> source, Text configurationClassName);
    // Reads the configuration from the client properties of the clip with this name. Those of the source can override
    // it.
    static Ref<CoinsLauncherConfiguration> fromClass(Text configurationClassName, Ref<DisplayObject> source);
};
