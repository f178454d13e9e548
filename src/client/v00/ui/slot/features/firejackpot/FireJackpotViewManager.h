#pragma once

#include "ui/application/layout/VisualAsset.h"
#include "ui/fireJackpot/FireJackpotRewardTaskFactory.h"

class FireJackpotConfiguration;
class FireJackpotRewardView;
class FireJackpotTitleView;
class FireJackpotView;
class PlayerProgressiveJackpotFireJackpotView;

// Manages the views of the room's fire jackpots. The find functions return the first match, or null.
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

    // createTask() returns a task that displays the reward won in a mini-game, createResetTask() one that resets the
    // reward's amount. Both return null unless the reward's amount grows with the player's own spins.
    Ref<ITask> createTask(Ref<FireJackpotRewardMiniGameData> gameData) override;
    Ref<ITask> createResetTask(Ref<FireJackpotRewardMiniGameData> gameData) override;

    // A title that doesn't play its animation while a win is displayed. Set only by scripts.
    Ref<FireJackpotTitleView> indicationTitle;

private:
    Ref<PlayerProgressiveJackpotFireJackpotView> findViewOfGame(Ref<FireJackpotRewardMiniGameData> gameData);

    Ref<List<Ref<FireJackpotView>>> _views = make<List<Ref<FireJackpotView>>>();
};
