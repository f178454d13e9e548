#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class RewardClubData;
class SmartButton;

// Shows a reward club, and pays the coins that wait in it. Who closes it without collecting finds them there next time.
//
// Its clip "com.orvanta.rewardclub.PerkPopup" is of the club's own package, if that has one: "daysLeftLabel",
// "closeButton", and either "withCoins", with "coinsLabel" and "collectButton", or "withoutCoins".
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
