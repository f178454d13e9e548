#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class FireJackpotRewardMiniGameData;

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
