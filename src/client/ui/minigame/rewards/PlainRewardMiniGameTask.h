#pragma once

#include "ui/minigame/AbstractMiniGameTask.h"

// Base class of rewards that are announced to the player, without a game to play. The view plays "#Introduction", waits
// for a click on its "collectButton", plays "#Outroduction", and "#Hide" when the reward has been granted. Subclasses
// grant the reward in grantImpl(), and can fill the view in fillView().
class PlainRewardMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    PlainRewardMiniGameTask(Ref<MiniGameData> data, Text linkageName, Ref<GameSoundMixerSource> soundSource = nullptr);

    Ref<MiniGameData> gameData() override { return _data; }
    void initImpl() override;
    void startGameImpl() override;
    void executeWithoutPopupImpl(Ref<ITask>) override { finish(); }

protected:
    virtual void fillView() {}
    // Makes the view's "timeLeftLabel" count down to this time of the server's clock.
    void countDownTo(double time);
    // Returns the coins that come with the reward. They fly from the view's child "coinsSource". grantImpl() has to
    // credit them.
    virtual double coins() { return 0; }
    virtual void finish();

private:
    void collect();

    const Ref<MiniGameData> _data;
    const Text _linkageName;
    const Ref<GameSoundMixerSource> _soundSource;
};
