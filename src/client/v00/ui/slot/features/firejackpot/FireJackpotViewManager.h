#pragma once

#include "ui/application/layout/VisualAsset.h"
#include "ui/fireJackpot/FireJackpotRewardTaskFactory.h"

class FireJackpotConfiguration;
class FireJackpotRewardView;
class FireJackpotTitleView;
class FireJackpotView;
class PlayerProgressiveJackpotFireJackpotView;

// The views of the room's fire jackpots. A search gives the first that fits, or null.
class FireJackpotViewManager : public Object, public virtual VisualAsset, public virtual IFireJackpotRewardTaskFactory {
    CLASS()
public:
    ON_INIT void init() { FireJackpotRewardTaskFactory::instance = this; }
    void processClip(Ref<RaraClip> mainClip) override;
    PROPERTY Ref<RaraClip> component() override { return nullptr; }
    ON_DESTROY void destroy() override;

    Ref<FireJackpotView> findJackpotViewById(double fireJackpotId);
    Ref<FireJackpotView> findJackpotViewByJackpotProgramName(Text programName);
    Ref<FireJackpotRewardView> findRewardViewByRewardProgramNameAndFireJackpotId(
        Text programName, double fireJackpotId);
    Ref<FireJackpotConfiguration> findJackpotConfigurationById(double fireJackpotId);

    // Only for player-progressive rewards.
    Ref<ITask> createTask(Ref<FireJackpotRewardMiniGameData> gameData) override;
    Ref<ITask> createResetTask(Ref<FireJackpotRewardMiniGameData> gameData) override;

    // Only scripts set it: a title that rests while a win is shown.
    Ref<FireJackpotTitleView> indicationTitle;

private:
    Ref<PlayerProgressiveJackpotFireJackpotView> findViewOfGame(Ref<FireJackpotRewardMiniGameData> gameData);

    Ref<List<Ref<FireJackpotView>>> _views = make<List<Ref<FireJackpotView>>>();
};
