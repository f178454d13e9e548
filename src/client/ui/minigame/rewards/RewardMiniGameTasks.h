#pragma once

// The rewards that the modules register.

#include "gameBase/popups/BaseMessagePopup.h"
#include "ui/minigame/AbstractMiniGameTask.h"

class CurrencyAwardMiniGameData;
class DailyBonusMiniGameData;
class FireJackpotRewardMiniGameData;
class FreeSpinsMiniGameData;
class InboxDeliveryMiniGameData;
class PrizeQuestMovesMiniGameData;
class RoomSymbolMediaLoaderTask;
class TickupHelper;
class TimeProgressiveJackpotMiniGameData;

// An amount of coins, energy, gems or another currency, which flies to where its balance is shown.
class CurrencyAwardMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    void gotoArtByProgramName() { showProgramNameIn("jackpotArt"); }

protected:
    void grantImpl() override;

private:
    void launchCurrency();

    Ref<CurrencyAwardMiniGameData> _data;
};

// It has no view of its own: the daily bonus's popup shows it and pays it.
class DailyBonusMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void startGameImpl() override { executeWithoutPopupImpl(nullptr); }
    void executeWithoutPopupImpl(Ref<ITask>) override;

protected:
    void grantImpl() override;

private:
    Ref<DailyBonusMiniGameData> _data;
    bool _hasPopup = false;
};

// It has no view of its own: a slot room shows it on its jackpot's panel if it can, and else a popup does.
class FireJackpotRewardMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void startGameImpl() override;
    void executeWithoutPopupImpl(Ref<ITask>) override { startGame(); }

protected:
    void grantImpl() override;

private:
    Ref<ITask> createRewardTask();
    void onRoomLeft();

    Ref<FireJackpotRewardMiniGameData> _data;
};

// Pays the reward however it is closed. Its clip has a "winAmountLabel", a "collectButton", and a "rewardArt" with a
// frame for each reward.
class FireJackpotRewardMiniGameWinPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit FireJackpotRewardMiniGameWinPopup(Ref<FireJackpotRewardMiniGameData> data) : _data(std::move(data)) {}

protected:
    void showImpl() override;
    void dispatchComplete() override;

private:
    void init();
    void collect();

    const Ref<FireJackpotRewardMiniGameData> _data;
    bool _areCoinsFlying = false;
};

// Tells of free spins in a room, and takes the player there.
class FreeSpinsMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    void executeWithoutPopupImpl(Ref<ITask>) override { jumpToRoom(); }
    void destroy() override;

private:
    void showRoomLogo(Ref<RaraClip> holder);
    void jumpToRoom();

    Ref<FreeSpinsMiniGameData> _data;
    Ref<RoomSymbolMediaLoaderTask> _logoTask;
};

// Tells that a gift is in the inbox. The inbox itself keeps quiet about it until this is over.
class InboxDeliveryMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    void executeWithoutPopupImpl(Ref<ITask>) override;
    void destroy() override;

protected:
    void grantImpl() override;

private:
    void updateInbox();
    void showMultiplier();
    void showBet();
    void finish();

    Ref<InboxDeliveryMiniGameData> _data;
};

// Moves on the board of a prize quest, which the player can open at once.
class PrizeQuestMovesMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;

protected:
    void grantImpl() override;

private:
    void allowChoice(bool allowed);
    void waitForChoice(Ref<Signal<>> done);
    void finish();

    Ref<PrizeQuestMovesMiniGameData> _data;
    bool _opensQuest = false;
};

// The win of a jackpot that grows with the clock.
class TimeProgressiveJackpotMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    void executeWithoutPopupImpl(Ref<ITask>) override;
    void gotoArtByProgramName() { showProgramNameIn("jackpotArt"); }

protected:
    void grantImpl() override;

private:
    void pay();
    void updateJackpot();

    Ref<TimeProgressiveJackpotMiniGameData> _data;
};

// Plays a view while the win is counted up. With a multiplier, the count first stops short of it: the view's
// "multiplierClip" then plays "#Show" with its "multiplierLabel", and the count goes on.
class MultiplierWinAnimationTask : public AbstractTask {
    CLASS()
public:
    // The counter may be null.
    MultiplierWinAnimationTask(
        Ref<RaraClip> view, Text label, Ref<TickupHelper> tickup, double winAmount, int multiplier);
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<ITask> countTo(double amount);

    const Ref<RaraClip> _view;
    const Text _label;
    const Ref<TickupHelper> _tickup;
    const double _winAmount;
    const int _multiplier;
    Ref<TaskSequence> _steps;
};
