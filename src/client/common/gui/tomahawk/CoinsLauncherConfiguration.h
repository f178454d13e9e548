#pragma once

#include "common/utils/HashMap.h"

class IRaraPakSound;

// How coins burst out of their source. Artists specify these values in the map of a CoinsLauncherConfiguration, under
// keys such as "emitter.radius".
class CoinsLauncherEmitConfig : public Object {
    CLASS()
public:
    void initByMap(Ref<HashMap> map);

    int objectsPerFrame = 3;
    int frames = 10;
    // The name of the clip that shows a coin.
    Text coin = "com.orvanta.coinslauncher.Coin";
    // How far the coins burst, in pixels. `duration` is how long that takes, in seconds.
    double radius = 120;
    double duration = 0.3;
    double scale = 1;
};

// How coins fly to the balance. Artists specify these values in the map of a CoinsLauncherConfiguration, under keys
// such as "launcher.duration".
class CoinsLauncherSendConfig : public Object {
    CLASS()
public:
    void initByMap(Ref<HashMap> map);

    // The pause between the burst and the flight, in seconds.
    double initialDelay = 0.1;
    // The target id of the balance to which the coins fly; null for the balance in the top bar.
    Text targetId;
    // How long one coin flies, in seconds. `interval` is the time between the starts of two coins.
    double duration = 0.5;
    double interval = 0.03;
    // How far the path of a coin bends to the side, as a fraction of its length.
    double bend = 0.2;
    // The scale of a coin when it arrives.
    double scale = 0.6;
};

// Describes how coins burst out of their source and fly to the balance. Artists specify these values in a map, the
// client property "json_configuration" of a clip.
class CoinsLauncherConfiguration : public Object {
    CLASS()
public:
    void initByMap(Ref<HashMap> map);

    const Ref<CoinsLauncherEmitConfig> emitter = make<CoinsLauncherEmitConfig>();
    const Ref<CoinsLauncherSendConfig> launcher = make<CoinsLauncherSendConfig>();
    // The sounds of the burst and of the flight. Each is null if there is no sound.
    Ref<IRaraPakSound> emitSound, flySound;
    // How long the balance counts up when the coins arrive, in seconds. Artists specify it under the key
    // "tickup.duration".
    double tickupDuration = 2;

    PROPERTY int totalCoins() const { return std::max(emitter->objectsPerFrame, 0) * std::max(emitter->frames, 0); }
};
