#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class LotteryGame;
class LotteryRaffleView;

// Plays the raffle of a game, and claims it when the player collects, or when the popup ends in another way.
class LotteryRaffleViewPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit LotteryRaffleViewPopup(Ref<LotteryGame> game);

protected:
    void showImpl() override;
    void popupShown() override;
    void popupHidden() override;
    void dispatchComplete() override;

private:
    void init();
    void onCompleted();
    void claim();

    const Ref<LotteryGame> _game;
    Ref<LotteryRaffleView> _raffleView;
    bool _isClaimed = false;
};
