/*
 * Writes the values of the different extras into the text fields of an offer's clip. Each override
 * first runs the base version, which links the extra to the clip and picks the artwork's frame,
 * and then fills its own labels. Dollar amounts are converted to coins for the given payment type.
 * Timed extras and the turbo bonus share one helper, so they word durations alike.
 */
#include "data/minigame/ProductOfferMiniGames.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/TemplateLabelHelper.h"
#include "data/rewardclub/RewardClubData.h"
#include "data/user/SignedInUser.h"
#include "pm/RewardClubPm.h"
#include "services/shop/PaymentType.h"
#include "starpak/ui/RaraClip.h"

constexpr auto fill = TemplateLabelHelper::updateSmartTextField;

// Returns a short and a long text for the duration.
static std::pair<Text, Text> durationTexts(int minutes)
{
    constexpr int kDay = 24 * 60;
    // Only whole days count from here on: 4320 minutes give "3D", and so do 5000.
    if (minutes >= 3 * kDay)
        return {Text::of(minutes / kDay) + "D", Text::of(minutes / kDay) + " DAYS"};
    if (minutes < 60)
        return {Text::of(minutes) + "M", Text::of(minutes) + " MINUTES"};
    // Dividing by a floating-point number keeps the fraction, so 90 minutes become 1.5 hours. Two
    // days still appear as 48 hours, because days are used only from three on.
    Text hours = Text::of(minutes / 60.);
    // Shorter times have already returned, so the singular is for exactly 60 minutes.
    return {hours + "H", hours + (minutes > 60 ? " HOURS" : " HOUR")};
}

void TimedMiniGame::decorate(Ref<RaraClip> clip, Ref<PaymentType> paymentType)
{
    MiniGame::decorate(clip, paymentType);
    updateFields(clip, activeMinutes);
}

void TimedMiniGame::updateFields(Ref<RaraClip> clip, int activeMinutes)
{
    auto [brief, full] = durationTexts(activeMinutes);
    fill(clip, "activeTimeLabel", brief);
    fill(clip, "tooltipLabel", full);
}

void TurboBonusMiniGame::decorate(Ref<RaraClip> clip, Ref<PaymentType> paymentType)
{
    MiniGame::decorate(clip, paymentType);
    auto [brief, full] = durationTexts(activeMinutes);
    auto values = make<Record>();
    values->set("ts", brief);
    values->set("tl", full);
    values->set("interval", Text::of(bonusIntervalInMins));
    // The fields label_0 to label_9 all get the same three values: the short time, the long time
    // and the interval.
    for (int i = 0; i < 10; ++i)
        ContainerUtils::updateSmartTextFieldWithVelocityParams(clip, Text("label_") + i, values);
}

void CashBackMiniGame::decorate(Ref<RaraClip> clip, Ref<PaymentType> paymentType)
{
    MiniGame::decorate(clip, paymentType);
    // The duration is given in three units, with fractions: 2160 minutes are also 36 hours and 1.5
    // days.
    const std::pair<const char*, double> labels[] = {{"durationInMinsLabel", durationInMins},
        {"durationInHoursLabel", durationInMins / 60.}, {"durationInDaysLabel", durationInMins / 60. / 24},
        {"betFactorLabel", betFactor}, {"maxWinScaleLabel", maxWinScale},
        {"maxPrizeLabel", coinsForDollars(maxPrizeInDollars, paymentType)}};
    for (auto [name, value] : labels)
        ContainerUtils::updateSmartTextFieldWithSingleParam(clip, name, value);
}

void LotteryTicketMiniGame::decorate(Ref<RaraClip> clip, Ref<PaymentType> paymentType)
{
    MiniGame::decorate(clip, paymentType);
    fill(clip, "ticketAmountLabel", ticketAmount);
    fill(clip, "tooltipLabel", ticketAmount);
}

void RewardClubMiniGame::decorate(Ref<RaraClip> clip, Ref<PaymentType> paymentType)
{
    MiniGame::decorate(clip, paymentType);
    auto membership = RewardClubPm::instance->getRewardClub(rewardClubId);
    // Without a membership, the clip goes to the other frame, and the label for the days left
    // isn't filled below.
    clip->gotoAndStopIfExists(membership ? "#Active" : "#NotActive");
    double dailyCoins = coinsForDollars(dailyDollars, paymentType);
    fill(clip, "activeDaysLabel", activeDays);
    fill(clip, "dailyDollarsLabel", dailyDollars);
    fill(clip, "dailyCoinsLabel", dailyCoins);
    // Multiplies the daily coins after their conversion, so the total always matches the daily
    // amount shown: 500 coins for 30 days give 15000. The welcome bonus isn't included.
    fill(clip, "totalCoinsLabel", dailyCoins * activeDays);
    fill(clip, "welcomeBonusDollarsLabel", welcomeBonusDollars);
    fill(clip, "welcomeBonusCoinsLabel", coinsForDollars(welcomeBonusDollars, paymentType));
    if (membership)
        fill(clip, "daysLeftLabel", membership->daysLeft);
}

void CountedMiniGame::decorate(Ref<RaraClip> clip, Ref<PaymentType> paymentType)
{
    MiniGame::decorate(clip, paymentType);
    fill(clip, "quantityLabel", quantity);
}
