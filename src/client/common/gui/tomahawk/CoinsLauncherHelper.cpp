/*
 * Builds and starts the task that lets coins fly from a source to the balance. The configuration
 * is read first, from the map of a named clip with the overrides for the source laid over it, and
 * is complete before the task is made, because the task's constructor already reads it.
 */
#include "common/gui/tomahawk/CoinsLauncherHelper.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/tomahawk/TopBarCoinsLauncherTask.h"
#include "common/utils/ClipUtils.h"
#include "starpak/ui/RaraClip.h"

void CoinsLauncherHelper::moveCoinsToTopBar(Ref<DisplayObject> source, Function<void()> onComplete)
{
    auto task = createDefaultTopBarCoinsLauncher(source);
    // Added before execute(), because a task that has no coins to show completes while it is being
    // executed.
    if (onComplete)
        task->getCompleteSignal()->addOnce(onComplete);
    task->execute();
}

Ref<TopBarCoinsLauncherTask> CoinsLauncherHelper::createDefaultTopBarCoinsLauncher(Ref<DisplayObject> source)
{
    Value name = "com.orvanta.coinslauncher.DefaultTopBarCoinsLauncher";
    if (auto clip = as<RaraClip>(source))
        name = clip->getClientProperty("_coinsLauncher_configurationClassName", name);
    return createTopBarCoinsLauncherTask(source, name.to<Text>());
}

Ref<TopBarCoinsLauncherTask> CoinsLauncherHelper::createTopBarCoinsLauncherTask(
    Ref<DisplayObject> source, Text configurationClassName)
{
    return make<TopBarCoinsLauncherTask>(source, fromClass(configurationClassName, source));
}

static Ref<MapBase> overridesOf(const Ref<DisplayObject>& source)
{
    constexpr const char* kOverrides = "json_coinsLauncher_OverrideMap";
    auto clip = as<RaraClip>(source);
    // The source's own map wins. Only if it has none does the search go on to a parent that
    // artists have marked with this label.
    if (clip && !clip->containsClientProperty(kOverrides))
        clip = ClipUtils::findParentWithFrameLabel(clip, "@Root.CoinsLauncher");
    return clip ? clip->getClientProperty(kOverrides).to<Ref<MapBase>>() : nullptr;
}

Ref<CoinsLauncherConfiguration> CoinsLauncherHelper::fromClass(Text configurationClassName, Ref<DisplayObject> source)
{
    auto map = make<HashMap>();
    if (auto symbol = GuiUtils::createClipIfExists(configurationClassName))
        map = HashMap::fromDynamicObject(symbol->getClientProperty("json_configuration").to<Ref<MapBase>>());
    // The overrides go in last, so they replace values under the same keys and leave the others as
    // they were. If the named clip doesn't exist, they are laid over an empty map.
    if (auto overrides = overridesOf(source))
        map->putAll(HashMap::fromDynamicObject(overrides));
    auto configuration = make<CoinsLauncherConfiguration>();
    configuration->initByMap(map);
    return configuration;
}
