/*
 * Fills the launcher's settings from one flat map, in which a prefix such as "emitter." or
 * "launcher." tells the parts apart.
 */
#include "common/gui/tomahawk/CoinsLauncherConfiguration.h"

// Reads a setting from the map, and keeps its value if the map doesn't have it.
template <class T> static void read(const Ref<HashMap>& map, const char* key, T& setting)
{
    // The current value is the fallback and also determines the type to convert to, so defaults
    // must be in place before initByMap() runs.
    setting = map->getValue(key, setting).template to<T>();
}

void CoinsLauncherEmitConfig::initByMap(Ref<HashMap> map)
{
    read(map, "emitter.objectsPerFrame", objectsPerFrame);
    read(map, "emitter.frames", frames);
    read(map, "emitter.coin", coin);
    read(map, "emitter.radius", radius);
    read(map, "emitter.duration", duration);
    read(map, "emitter.scale", scale);
}

void CoinsLauncherSendConfig::initByMap(Ref<HashMap> map)
{
    read(map, "launcher.initialDelay", initialDelay);
    read(map, "launcher.targetId", targetId);
    read(map, "launcher.duration", duration);
    read(map, "launcher.interval", interval);
    read(map, "launcher.bend", bend);
    read(map, "launcher.scale", scale);
}

// Both parts get the whole map and pick out their own keys. The sounds aren't read here.
void CoinsLauncherConfiguration::initByMap(Ref<HashMap> map)
{
    emitter->initByMap(map);
    launcher->initByMap(map);
    read(map, "tickup.duration", tickupDuration);
}
