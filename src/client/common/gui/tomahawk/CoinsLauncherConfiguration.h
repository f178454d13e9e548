#pragma once

#include "common/utils/HashMap.h"

class IRaraPakSound;

// How coins burst out of their source. The map has it under "emitter." and the names here.
class CoinsLauncherEmitConfig : public Object {
    CLASS()
public:
    void initByMap(Ref<HashMap> map);

    int objectsPerFrame = 3;
    int frames = 10;
    // The linkage name of a coin.
    Text coin = "com.orvanta.coinslauncher.Coin";
    // How far they fly, in pixels, and how long that takes, in seconds.
    double radius = 120;
    double duration = 0.3;
    double scale = 1;
};

// How they fly on to the balance; under "launcher.".
class CoinsLauncherSendConfig : public Object {
    CLASS()
public:
    void initByMap(Ref<HashMap> map);

    // Between the burst and the flight, in seconds.
    double initialDelay = 0.1;
    // The balance to fly to, if it is not the top bar's.
    Text targetId;
    // Of one coin, and between two of them, in seconds.
    double duration = 0.5;
    double interval = 0.03;
    // How far the way bends aside, as a part of its length.
    double bend = 0.2;
    // Of a coin that arrives.
    double scale = 0.6;
};

// What artists say of a shower of coins.
class CoinsLauncherConfiguration : public Object {
    CLASS()
public:
    void initByMap(Ref<HashMap> map);

    const Ref<CoinsLauncherEmitConfig> emitter = make<CoinsLauncherEmitConfig>();
    const Ref<CoinsLauncherSendConfig> launcher = make<CoinsLauncherSendConfig>();
    // Null for none.
    Ref<IRaraPakSound> emitSound, flySound;
    // Of the balance, in seconds; "tickup.duration" in the map.
    double tickupDuration = 2;

    PROPERTY int totalCoins() const { return std::max(emitter->objectsPerFrame, 0) * std::max(emitter->frames, 0); }
};
