/*
 * Plays an award clip, lets units of the currency fly from it, and then raises the balance. The
 * steps run in sequence: introduction, click, outroduction, flight, wait, grant, completion.
 * launchCurrency() is only the visual part and grantImpl() the real one; each copes by itself with
 * an award that has no currency. setMiniGameData() has to come first, since the other steps read
 * the data without a null check.
 */
#include "ui/minigame/rewards/CurrencyAwardMiniGameTask.h"

#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/gui/tomahawk/CurrencyLauncher.h"
#include "common/tasks/TaskSequence.h"
#include "data/currencies/Currency.h"
#include "data/minigame/RewardMiniGameData.h"
#include "pm/currencies/CurrencyPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/CustomizedView.h"
#include "ui/mirtaz/MirtazHelpers.h"

void CurrencyAwardMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<CurrencyAwardMiniGameData>(data); }
Ref<MiniGameData> CurrencyAwardMiniGameTask::gameData() { return _data; }

void CurrencyAwardMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("com.orvanta.currency.CurrencyAwardMiniGame");
}

void CurrencyAwardMiniGameTask::startGameImpl()
{
    gotoArtByProgramName();
    CustomizedView::create()->winAmount(_data->awardedAmount)->apply(_mainView);
    auto steps = createSteps();
    steps->appendClipPlay(_mainView, "#Introduction");
    steps->appendTask(clickOn("collectButton"));
    steps->appendClipPlay(_mainView, "#Outroduction");
    steps->appendMethod({this, &CurrencyAwardMiniGameTask::launchCurrency});
    // The wait lies between the launch and the grant, so the units are under way before the
    // balance changes.
    steps->appendTask(hideOrWait("delayBeforeCloseMillis", 500));
    steps->appendMethod({this, &CurrencyAwardMiniGameTask::grant});
    steps->appendMethod({this, &CurrencyAwardMiniGameTask::dispatchComplete});
    steps->execute();
}

void CurrencyAwardMiniGameTask::launchCurrency()
{
    auto currency = _data->currency;
    if (!currency)
        return;
    auto source = _mainView->fishRaraClip("launcherSource");
    // Caps the amount before the conversion, as a double can exceed the range of an int:
    // 3,000,000,000 becomes 2,147,483,647.
    int amount = toInt32(std::min(_data->awardedAmount, double(std::numeric_limits<int>::max())));
    // Energy, gems and coins have launchers of their own. Any other currency needs the source
    // clip, whose "max_units" limits the units in flight: with the default of 10, an award of 250
    // sends 10 units and an award of 3 sends 3.
    if (currency->isEnergy())
        EnergyLauncherHelper::moveToBottom(source, amount);
    else if (currency->isGems())
        GemsLauncherHelper::moveToMainView(source, amount);
    else if (currency->isCoins())
        CoinsLauncherHelper::moveCoinsToTopBar(source);
    else if (source)
        CurrencyLauncher::launchCurrency(
            source, currency->programName, std::min(amount, source->getClientProperty("max_units", 10).toInt()));
}

void CurrencyAwardMiniGameTask::grantImpl()
{
    // The currency object came with a different answer than the award.
    AnswerInProgress paidBy(_data->callTimes());
    // The balance grows by the actual awarded amount, whereas the clip and the flight use the
    // awarded amount.
    if (_data->currency)
        CurrencyPm::instance->incrementBalanceByProgramName(_data->currency->programName, _data->actualAwardedAmount);
}
