#pragma once

#include "runtime/Runtime.h"

class CoinsLauncherConfiguration;
class DisplayObject;
class TopBarCoinsLauncherTask;

// Lets coins fly from a button or panel to the balance, which counts up when the first one arrives. Whoever calls has
// added the amount to the player's model balance before.
//
//     CoinsLauncherHelper::moveCoinsToTopBar(collectButton->raraClip());
class CoinsLauncherHelper : public Object {
    CLASS()
public:
    static void moveCoinsToTopBar(Ref<DisplayObject> source, Function<void()> onComplete = nullptr);
    // As the source's "_coinsLauncher_configurationClassName" says, if it does.
    static Ref<TopBarCoinsLauncherTask> createDefaultTopBarCoinsLauncher(Ref<DisplayObject> source);
    static Ref<TopBarCoinsLauncherTask> createTopBarCoinsLauncherTask(
        Ref<DisplayObject> source, Text configurationClassName);
    // What the symbol of that linkage name says, and the source in place of it.
    static Ref<CoinsLauncherConfiguration> fromClass(Text configurationClassName, Ref<DisplayObject> source);
};
