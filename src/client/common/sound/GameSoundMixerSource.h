/*
 * Names the sources that a request to pause or play sounds can carry. The text form goes through
 * name(), so both spell a source in the same way.
 */
#pragma once

#include "runtime/Enum.h"

// The parts of the game that can ask its sounds to pause.
class GameSoundMixerSource : public Enum {
    CLASS()
public:
    // A new constant is spelled as it is here, unless it is also entered in the list in name(),
    // which makes its first letter small.
    static Constant<GameSoundMixerSource> LevelUp, Challenge, DoubleUp, Matches, InstantPayoutMiniGame,
        FreeSpinsMiniGame, HiddenObjectsMiniGame, ScratcherMiniGame, PickAndWinMiniGame, TriviaMiniGame,
        BattleBonusMiniGame, FlyingPrizesMiniGame, ClickerMiniGame, PrizeWheelMiniGame, DoubleXpMiniGame,
        VipBoostMiniGame, AllSlotsOpenMiniGame, LotteryTicketMiniGame, RewardClubMiniGame, InboxDeliveryMiniGame,
        FasterPeriodicBonusMiniGame, ShopCouponMiniGame, LotteryRaffleView, LotteryMainViewPopup, VideoAd, BonusGame,
        JackpotWinPopup, LingoJackpotWinPopup, SoundTest, GrabFeatureStarts, ChangeGameSoundsCommand,
        BuddyLevelUpTaskOnMap, BuddyLevelUpTask, BuddyMapPopup2, BuddyInfoPopup2, BuddyChallengeCompletedMessageOnReels;

    PROPERTY Text name() const;
    Text toString() const override { return name(); }
};
