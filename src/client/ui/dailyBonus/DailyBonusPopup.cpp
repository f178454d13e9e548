/*
 * Takes the daily bonus from claim to payment: showImpl() loads the art and, if no answer was
 * passed in, claims the bonus, then init() fills the clip. Both collect() and dispatchComplete()
 * end in payOut(). The server's answer and the end of the popup can come in either order, so
 * _response, _isPaid and _isOver together decide who credits the coins, and keep it to one time.
 * The two static methods fill the calendar and the VIP table without using this state.
 */
#include "ui/dailyBonus/DailyBonusPopup.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/dailyBonus/DailyBonusLogin.h"
#include "data/vip/VipLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "pm/CoinLedger.h"
#include "pm/DailyBonusPm.h"
#include "pm/vip/VipLevelPm.h"
#include "rpc/OrvixRPC.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/sounds/LobbySoundPlayer.h"

DailyBonusPopup::DailyBonusPopup(Ref<DailyBonusClaimResponse> claimResponse) : _response(claimResponse)
{
    _closePopupOnBackButton = true;
}

void DailyBonusPopup::showImpl()
{
    if (_response)
        return initOnRaraPakInGpu(_response->pakUrl, {this, &DailyBonusPopup::init});
    // Loads the art before claiming, so that a bonus that can't be shown now stays available at the next login.
    auto tasks = make<TaskSequence>();
    tasks->appendTask(
        RaraPakAvailabilityTask::getTaskRace(DailyBonusPm::instance->createAppLoginPakUrls(), AvailabilityLevel::GPU));
    tasks->appendAsyncMethod({this, &DailyBonusPopup::claim});
    initOnTaskCompleted(tasks, {this, &DailyBonusPopup::init}, true, kPatienceMs);
}

void DailyBonusPopup::claim(Ref<Signal<>> done)
{
    // If the popup is over before the answer arrives, dispatchComplete() had nothing to pay, so
    // the coins are credited here. Otherwise `done` lets the sequence go on to init().
    AnyFunction onAnswer(this, [this, done](Ref<DailyBonusClaimResponse> response) {
        _response = response;
        if (_isOver)
            payOut(true);
        else
            done->dispatch();
    });
    auto call = make<OrvixRPC>("dailyBonusFacade", "claim", make<DailyBonusClaimRequest>(), onAnswer);
    call->onFailure({this, [this] { closePopup(); }})->call();
}

void DailyBonusPopup::init()
{
    // Stored before the clip is created, so that code which runs while the clip is built can
    // already read the answer.
    DailyBonusPm::instance->claimResponse = _response;
    popup = GuiUtils::createClip("com.orvanta.dailybonus.DailyBonusPopup");
    ContainerUtils::updateSmartTextFieldWithSingleParam(popup, "totalLabel", _response->totalAmount);
    popup->fishSmartButton("collectButton", {this, &DailyBonusPopup::collect});
}

void DailyBonusPopup::processCalendarDays(Ref<RaraClip> clip, Ref<DailyBonusClaimResponse> claimResponse)
{
    auto days = presentIn(claimResponse ? claimResponse->days : nullptr);
    for (size_t i = 0; auto place : clip->fishClipsByIndex("day")) {
        // Clips beyond the last day are hidden. This check also protects a null claimResponse,
        // which is only dereferenced for a clip that has a day.
        place->setVisible(i < days.size());
        if (i >= days.size())
            continue;
        auto& day = days[i++];
        // If today is day 3, day 2 gives -1 and shows "#Past", day 3 gives 0 and day 4 gives 1,
        // "#Future".
        int ahead = day->dayNumber - claimResponse->dayNumber;
        place->gotoAndStop(ahead < 0 ? "#Past" : ahead == 0 ? "#Today" : "#Future");
        ContainerUtils::updateSmartTextFieldWithSingleParam(place, "dayLabel", day->dayNumber);
        ContainerUtils::updateSmartTextFieldWithSingleParam(place, "amountLabel", day->amount);
    }
}

void DailyBonusPopup::processVipTable(Ref<RaraClip> clip)
{
    auto pm = VipLevelPm::instance;
    // Levels count from 1 but clips from 0, so "level0" shows level 1. A missing level hides its
    // clip before `level` is dereferenced.
    for (int number = 1; auto place : clip->fishClipsByIndex("level")) {
        auto level = pm->getLevel(number++);
        place->setVisible(level && pm->isEnabled());
        if (!place->visible())
            continue;
        place->gotoAndStop(level == pm->getUserCurrentVipLevel() ? "#Current" : "#Other");
        ContainerUtils::updateSmartTextFieldWithSingleParam(place, "nameLabel", level->displayName);
        ContainerUtils::updateSmartTextFieldWithSingleParam(
            place, "factorLabel", NumberFormatUtils::formatFactorToPercentAddition(level->dailyBonusFactor));
    }
}

void DailyBonusPopup::collect()
{
    // Must come before closePopup(): the first call of payOut() wins, and dispatchComplete() would
    // credit the coins with Show::AtOnce instead of Show::Later.
    payOut(false);
    LobbySoundPlayer::instance()->playSound(LobbySoundRole::BonusClaim);
    CoinsLauncherHelper::moveCoinsToTopBar(popup->fish("collectButton"));
    closePopup();
}

void DailyBonusPopup::payOut(bool isShown)
{
    // _response is tested first, so a call without an answer leaves _isPaid false and a late
    // answer can still be paid.
    if (_response && !std::exchange(_isPaid, true))
        CoinLedger::credit(
            _response->totalAmount, _response, isShown ? CoinLedger::Show::AtOnce : CoinLedger::Show::Later);
}

void DailyBonusPopup::dispatchComplete()
{
    _isOver = true;
    payOut(true);
    BaseMessagePopup::dispatchComplete();
}
