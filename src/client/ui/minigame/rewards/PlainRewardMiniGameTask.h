#pragma once

#include "ui/minigame/AbstractMiniGameTask.h"

// A reward that is only announced. Its view plays "#Introduction", waits for its "collectButton", plays "#Outroduction"
// and, once the reward is granted, "#Hide". A kind says what is granted, and may fill the view.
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
    // The view's "timeLeftLabel" counts down to that time of the server's clock.
    void countDownTo(double time);
    // The coins that come with it: they fly from the view's "coinsSource". grantImpl() adds them.
    virtual double coins() { return 0; }
    virtual void finish();

private:
    void collect();

    const Ref<MiniGameData> _data;
    const Text _linkageName;
    const Ref<GameSoundMixerSource> _soundSource;
};
