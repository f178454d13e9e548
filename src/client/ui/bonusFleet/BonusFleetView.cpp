/*
 * Fills a fleet's popup and carries out the claims and upgrades of its ships. BonusFleetView pairs
 * the clips with ships and reports to the server when the popup is closed. Each BonusShipView
 * sends its clicks through callServer, which locks the buttons until the answer or a failure
 * arrives; onAnswer then books the coins, passes the new ship to BonusFleetPm and redraws. The
 * buttons are also refreshed when the balance changes or the countdown calls back.
 */
#include "ui/bonusFleet/BonusFleetView.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/CountdownTimer.h"
#include "common/gui/SmartButton.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "data/bonusFleet/BonusFleet.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "platform/clock/Clock.h"
#include "platform/display/OnStage.h"
#include "pm/BonusFleetPm.h"
#include "pm/CoinLedger.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/sounds/LobbySoundPlayer.h"

void BonusFleetView::initByStartClipProgramName(Ref<RaraClip> clip)
{
    Text programName = clip->getClientProperty("programName").to<Text>();
    // A clip without a program name, or with one for which no fleet is found, is left as it is.
    if (auto fleet = programName ? BonusFleetPm::instance->getBonusFleetByProgramName(programName) : nullptr)
        make<BonusFleetView>(fleet)->init(clip);
}

void BonusFleetView::init(Ref<RaraClip> clip)
{
    _clip = clip;
    _shipViews = BonusShipView::initBonusShips(clip, _fleet, this);
    clip->fishSmartButton("closeButton", {this, &BonusFleetView::closeButtonClicked});
    _startTime = Clock::the().milliseconds();
}

Text BonusFleetView::fleetId() const { return _fleet->id; }

void BonusFleetView::closeButtonClicked()
{
    // An aspect that returns true replaces everything below, both the report and the closing.
    if (notifyAspect<"BonusFleetView.closeButtonClicked">(this))
        return;
    // The integer division drops the fraction: 12900 ms are reported as 12 seconds.
    int seconds = (Clock::the().milliseconds() - _startTime) / 1000;
    auto report = make<GenericData>()->add("fleetId", fleetId())->add("duration", seconds);
    // The popup closes without waiting for the answer, and an error in this report is ignored.
    make<OrvixRPC>("bonusFleetFacade", "popupClosed", report)->ignoreErrors()->call();
    if (auto popup = BaseMessagePopup::getParentPopup(_clip))
        popup->popupCloseRequest();
}

// ---- A ship ----

Ref<List<Ref<BonusShipView>>> BonusShipView::initBonusShips(
    Ref<RaraClip> clip, Ref<BonusFleet> fleet, Ref<BonusFleetView> fleetView)
{
    auto views = make<List<Ref<BonusShipView>>>();
    // update() reads currentLevel of every ship it shows, so ships without one must be left out
    // here.
    auto ships = allIn(fleet->ships, [](const BonusShip& ship) { return bool(ship.currentLevel); });
    // The number of views made so far is the index of the next ship. With 5 clips and 3 ships,
    // "ship0" to "ship2" are filled and the other two hidden; ships beyond the last clip get no
    // view.
    for (auto place : clip->fishClipsByIndex("ship"))
        if (views->size() < ships->size())
            views->push(make<BonusShipView>(place, ships[views->size()], fleetView));
        else
            place->setVisible(false);
    return views;
}

BonusShipView::BonusShipView(Ref<RaraClip> clip, Ref<BonusShip> ship, Ref<BonusFleetView> fleetView)
    : _clip(clip), _ship(ship), _fleetView(fleetView), _claimButton(clip->fishSmartButton("claimButton")),
      _upgradeButton(clip->fishSmartButton("upgradeButton"))
{
    // The prize is read at the click and not now, because onAnswer replaces _ship.
    if (_claimButton)
        _claimButton->clicked()->add(this, [this] { callServer("claimShip", _ship->currentLevel->prize); });
    // The price is negated since callServer expects the change of the balance. nextLevel exists
    // whenever the button can be clicked, as updateButtons hides it otherwise.
    if (_upgradeButton)
        _upgradeButton->clicked()->add(this, [this] { callServer("upgradeShip", -_ship->nextLevel->upgradePrice); });
    listenOnStage(clip, UserPm::instance->userBalanceUpdatedSignal, {this, &BonusShipView::updateButtons});
    update();
}

void BonusShipView::update()
{
    auto show = [&](const char* label, Value value) {
        ContainerUtils::updateSmartTextFieldWithSingleParam(_clip, label, value);
    };
    auto level = _ship->currentLevel;
    show("nameLabel", _ship->name);
    show("levelLabel", level->levelNumber);
    show("prizeLabel", level->prize);
    show("chargeDurationLabel", level->chargeDurationDisplay());
    if (_ship->nextLevel)
        show("priceLabel", _ship->nextLevel->upgradePrice);
    // update() runs again after every answer, so the old countdown must go before another one is
    // installed on the same label.
    _countdown = DestroyUtils::destroy(_countdown);
    if (auto label = _clip->fishSmartTextField("timeLeftLabel"); label && !_ship->canClaimNow())
        _countdown = CountdownTimer::install(label, _ship->earliestTimeToClaim, {this, &BonusShipView::updateButtons});
    updateButtons();
}

void BonusShipView::updateButtons()
{
    ContainerUtils::setVisible(_clip, "charging", !_ship->canClaimNow());
    if (_claimButton) {
        _claimButton->setVisible(_ship->canClaimNow());
        _claimButton->setEnabled(!_isWaiting);
    }
    if (_upgradeButton) {
        auto next = _ship->nextLevel;
        _upgradeButton->setVisible(bool(next));
        // An upgrade that is too expensive stays visible but disabled. With a price of 500, a
        // balance of 500 enables it and 499 doesn't.
        _upgradeButton->setEnabled(!_isWaiting && next && next->upgradePrice <= UserPm::instance->userBalanceModel());
    }
}

void BonusShipView::setWaiting(bool isWaiting)
{
    _isWaiting = isWaiting;
    updateButtons();
}

void BonusShipView::callServer(Text method, double coins)
{
    // Both buttons are disabled before the request leaves, so a second click can't claim or pay
    // twice.
    setWaiting(true);
    auto request = make<GenericData>()->add("fleetId", _fleetView->fleetId())->add("shipId", _ship->id);
    auto call = make<OrvixRPC>("bonusFleetFacade", method, request,
        AnyFunction(this, [this, coins](Ref<BonusShip> ship) { onAnswer(ship, coins); }));
    // A failure just unlocks the buttons; the ship and the balance stay as they were.
    call->onFailure({this, &BonusShipView::setWaiting, false})->call();
}

void BonusShipView::onAnswer(Ref<BonusShip> ship, double coins)
{
    // A claim of 200 with the clip on the stage is credited with Show::Later, as the coins fly to
    // the top bar first. An upgrade for 500 arrives as -500 and is credited with Show::AtOnce, as
    // is a claim whose clip has left the stage.
    bool coinsFly = coins > 0 && _clip->stage();
    CoinLedger::credit(coins, ship, coinsFly ? CoinLedger::Show::Later : CoinLedger::Show::AtOnce);
    if (coinsFly) {
        LobbySoundPlayer::instance()->playSound(LobbySoundRole::BonusClaim);
        CoinsLauncherHelper::moveCoinsToTopBar(_clip);
    }
    BonusFleetPm::instance->updateShip(ship);
    _ship = ship;
    // Set directly instead of through setWaiting, because update() ends by refreshing the buttons.
    _isWaiting = false;
    update();
}
