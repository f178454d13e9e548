#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class RewardClubData;
class SmartButton;

// Shows a reward club, which collects coins for its members every day, and lets the player take the coins. If the popup
// is closed without that, they can be taken next time.
//
// Its clip "com.orvanta.rewardclub.PerkPopup" comes from the club's own package, or from the shared one if the club has
// none. It contains "daysLeftLabel", "closeButton", "withCoins" with "coinsLabel" and "collectButton", and
// "withoutCoins".
class RewardClubPerkPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit RewardClubPerkPopup(Ref<RewardClubData> club);

protected:
    void showImpl() override;

private:
    void init();
    void collect();
    void onPaid();
    void onFailure();

    const Ref<RewardClubData> _club;
    Ref<SmartButton> _collectButton;
};
