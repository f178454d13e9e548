#pragma once

#include "common/gui/tomahawk/CoinsLauncher.h"

class CoinsLauncherUserBalanceView;
class SoundDefinition;

// Lets coins fly to the balance, and the balance count up to what the player has, with light and sound. It completes
// with the last coin; the counting goes on.
class TopBarCoinsLauncherTask : public AbstractTask {
    CLASS()
public:
    TopBarCoinsLauncherTask(Ref<DisplayObject> source, Ref<CoinsLauncherConfiguration> configuration);

    PROPERTY Ref<CoinsLauncher> launcher() const { return _launcher; }
    PROPERTY Ref<Signal<>> tickupStarted() const { return _tickupStarted; }
    // So long after the first coin, light and sound end whatever happened; not with 0.
    int safety_stopTickupSeconds = 10;

    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void initTickupSound();
    Ref<DisplayObject> findTarget();
    void onCoinArrivedToTarget(Ref<RaraClip> coin, int index, int totalCoins);
    void onFirstCoinArrived();
    void playHighlight(const Text& label);
    void playTickupSound();
    void stopTickupSound();
    void disposeTickupAnimation();

    const Ref<CoinsLauncherConfiguration> _configuration;
    Ref<SoundDefinition> _tickupLoopSound, _tickupEndSound;
    Ref<RaraClip> _highlight;
    // Null when they fly to the top bar.
    Ref<CoinsLauncherUserBalanceView> _balanceView;
    // Null when no coin can fly.
    Ref<CoinsLauncher> _launcher;
    const Ref<Signal<>> _tickupStarted = make<Signal<>>();
};
