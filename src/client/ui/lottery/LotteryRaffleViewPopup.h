#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class LotteryGame;
class LotteryRaffleView;

// Plays the raffle of a game. Claims the game when the player collects the win, or when the popup closes in any other
// way.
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
