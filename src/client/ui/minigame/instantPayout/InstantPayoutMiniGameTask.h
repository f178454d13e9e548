/*
 * Declares the instant payout task and its sounds. The base class drives the overrides, while the
 * public getters give the prize box task and other collaborators access to the objects that appear
 * as the game proceeds.
 */
#pragma once

#include "ui/minigame/AbstractMiniGameTask.h"

class InstantPayoutMiniGameData;
class InstantPayoutPrizeBoxTask;
class ViewControlsProcessor;

class InstantPayoutSounds : public MiniGameSounds {
    CLASS()
public:
    explicit InstantPayoutSounds(Ref<RaraClip> view) : MiniGameSounds(view, "com.orvanta.minigame.instantPayout.") {}
};

// Shows a set of prizes, and pays the one that the server has chosen: coins, or further mini-games.
class InstantPayoutMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    void executeWithoutPopupImpl(Ref<ITask>) override;
    void destroy() override;
    // Waits until the player collects the prize, and then ends the game.
    void onIntroCompleteImpl();

    // Created on first use from the main view, so initImpl() must have made that view before.
    PROPERTY Ref<ViewControlsProcessor> viewProcessor();
    // Null until processControls() has met the panel in the art, and again after destroy().
    PROPERTY Ref<InstantPayoutPrizeBoxTask> prizeBoxPanel() const { return _prizeBoxPanel; }
    PROPERTY Ref<SmartButton> playIntroductionButton() const;
    // Null until the step after the introduction has looked it up, so callers must expect that.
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
