#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class FireJackpotRewardMiniGameData;

// Shows the prize of a fire jackpot, and pays it no matter how the popup is closed. Its clip contains a
// "winAmountLabel", a "collectButton", and a "rewardArt" with a label for each prize.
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
