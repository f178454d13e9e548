#pragma once

#include "common/gui/tomahawk/CoinsLauncher.h"

class CoinsLauncherUserBalanceView;
class SoundDefinition;

// Lets coins fly to the balance, which then counts up to the player's current balance with light and sound. The task
// completes when the last coin arrives; the balance may still be counting.
class TopBarCoinsLauncherTask : public AbstractTask {
    CLASS()
public:
    TopBarCoinsLauncherTask(Ref<DisplayObject> source, Ref<CoinsLauncherConfiguration> configuration);

    PROPERTY Ref<CoinsLauncher> launcher() const { return _launcher; }
    PROPERTY Ref<Signal<>> tickupStarted() const { return _tickupStarted; }
    // The light and the sound of the balance end at the latest this many seconds after the first coin has arrived. 0
    // means no limit.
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
    // The balance to which the coins fly; null if that is the one in the top bar.
    Ref<CoinsLauncherUserBalanceView> _balanceView;
    // The task that moves the coins; null if no coins can be shown.
    Ref<CoinsLauncher> _launcher;
    const Ref<Signal<>> _tickupStarted = make<Signal<>>();
};
