#pragma once

#include "data/minigame/MiniGame.h"

// A benefit that lasts for a while: its "activeTimeLabel" says "1.5H", its "tooltipLabel" "1.5 HOURS".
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

// The lobby's bonus comes more often.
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

// So many of something, in its "quantityLabel".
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

// Their art says all.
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
