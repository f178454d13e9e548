#pragma once

#include "data/minigame/MiniGame.h"

// An extra in an offer that is active for a limited time. The clip of the offer shows the time in the text fields
// "activeTimeLabel", such as "1.5H", and "tooltipLabel", such as "1.5 HOURS".
class TimedMiniGame : public MiniGame {
    CLASS()
public:
    RECEIVED int activeMinutes = 0;

    void decorate(Ref<RaraClip> clip, Ref<PaymentType> paymentType) override;
    static void updateFields(Ref<RaraClip> clip, int activeMinutes);
};

class AllSlotsOpenMiniGame : public TimedMiniGame {
    CLASS()
};

class DoubleXpMiniGame : public TimedMiniGame {
    CLASS()
};

class VipBoostMiniGame : public TimedMiniGame {
    CLASS()
};

// An extra in an offer that lets the player claim the periodic bonus more often.
class TurboBonusMiniGame : public MiniGame {
    CLASS()
public:
    RECEIVED int activeMinutes = 0;
    RECEIVED int bonusIntervalInMins = 0;

    void decorate(Ref<RaraClip> clip, Ref<PaymentType> paymentType) override;
};

class CashBackMiniGame : public MiniGame {
    CLASS()
public:
    RECEIVED int durationInMins = 0;
    RECEIVED double betFactor = 0;
    RECEIVED double maxWinScale = 0;
    RECEIVED bool returnBiggestWin = false;
    RECEIVED double maxPrizeInDollars = 0;

    void decorate(Ref<RaraClip> clip, Ref<PaymentType> paymentType) override;
};

class LotteryTicketMiniGame : public MiniGame {
    CLASS()
public:
    RECEIVED double lotteryDefinitionGameId = 0;
    RECEIVED Text lotteryProgramName;
    RECEIVED int ticketAmount = 0;

    void decorate(Ref<RaraClip> clip, Ref<PaymentType> paymentType) override;
};

class RewardClubMiniGame : public MiniGame {
    CLASS()
public:
    RECEIVED double rewardClubId = 0;
    RECEIVED int activeDays = 0;
    RECEIVED double welcomeBonusDollars = 0;
    RECEIVED double dailyDollars = 0;

    void decorate(Ref<RaraClip> clip, Ref<PaymentType> paymentType) override;
};

class PiggyBankBreakMiniGame : public MiniGame {
    CLASS()
public:
    RECEIVED double piggyBankDefinitionId = 0;
};

// An extra in an offer that consists of a number of things, such as free spins. The clip of the offer shows the number
// in the text field "quantityLabel".
class CountedMiniGame : public MiniGame {
    CLASS()
public:
    RECEIVED int quantity = 0;

    void decorate(Ref<RaraClip> clip, Ref<PaymentType> paymentType) override;
};

class CurrencyAwardMiniGame : public CountedMiniGame {
    CLASS()
public:
    RECEIVED Text currencyProgramName;
};

class FreeSpinsMiniGame : public CountedMiniGame {
    CLASS()
};

class InstantPayoutMiniGame : public MiniGame {
    CLASS()
};

class PrizeWheelMiniGame : public MiniGame {
    CLASS()
};

class MirtazChestMiniGame : public MiniGame {
    CLASS()
};

class StickerPackMiniGame : public MiniGame {
    CLASS()
};

class BuddyUnlockMiniGame : public MiniGame {
    CLASS()
};
