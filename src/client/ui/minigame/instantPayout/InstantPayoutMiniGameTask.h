#pragma once

#include "common/tasks/AbstractTask.h"
#include "ui/minigame/AbstractMiniGameTask.h"

class InstantPayoutMiniGameData;
class InstantPayoutPrize;
class InstantPayoutPrizeBoxTask;
class ViewControlsProcessor;

class InstantPayoutSounds : public MiniGameSounds {
    CLASS()
public:
    explicit InstantPayoutSounds(Ref<RaraClip> view) : MiniGameSounds(view, "com.orvanta.minigame.instantPayout.") {}
};

// Shows a set of prizes, and pays the one that the server has chosen: coins, or further games.
class InstantPayoutMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    void executeWithoutPopupImpl(Ref<ITask>) override;
    void destroy() override;
    // From the wait for the player's collect to the end.
    void onIntroCompleteImpl();

    PROPERTY Ref<ViewControlsProcessor> viewProcessor();
    PROPERTY Ref<InstantPayoutPrizeBoxTask> prizeBoxPanel() const { return _prizeBoxPanel; }
    PROPERTY Ref<SmartButton> playIntroductionButton() const;
    PROPERTY Ref<SmartButton> collectButton() const { return _collectButton; }
    PROPERTY Ref<InstantPayoutSounds> sounds() const { return _sounds; }

protected:
    void grantImpl() override;
    std::vector<Ref<MiniGameSessionData>> wonSessions() override;

private:
    void processControls();
    void dressPrizes(Ref<RaraClip> prizes);
    void showPrizeRange();
    void disablePlayIntroductionButton();
    Ref<ITask> presentPrizeBoxes();
    void finish();

    Ref<InstantPayoutMiniGameData> _data;
    Ref<ViewControlsProcessor> _viewProcessor;
    Ref<InstantPayoutPrizeBoxTask> _prizeBoxPanel;
    Ref<SmartButton> _collectButton;
    Ref<InstantPayoutSounds> _sounds;
};

// A light runs over the boxes "prize_0", "prize_1" ... of a panel, ever slower, and stops on the one that wins. A box
// has the labels "#Idle", "#Lit", "#Win" and "#Dim"; the panel plays "#Reveal" in the end.
class InstantPayoutPrizeBoxTask : public AbstractTask {
    CLASS()
public:
    InstantPayoutPrizeBoxTask(Ref<InstantPayoutMiniGameTask> game, Ref<RaraClip> panel) : _game(game), _panel(panel) {}
    // Its "prizeArt" shows "#" and the prize's program name, its "amountLabel" the coins.
    static void updatePrizeBox(Ref<RaraClip> box, Ref<InstantPayoutMiniGameData> data, Ref<InstantPayoutPrize> prize);
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void light(int index, Text others);

    const Ref<InstantPayoutMiniGameTask> _game;
    const Ref<RaraClip> _panel;
    Ref<List<Ref<RaraClip>>> _boxes;
    Ref<TaskSequence> _steps;
};
