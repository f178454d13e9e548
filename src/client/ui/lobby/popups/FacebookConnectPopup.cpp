/*
 * Offers the ways to connect, with the bonuses for it, and limits how often the offer comes.
 * popupShown() stores the time that shouldDisplayPopupNow() later compares with the interval.
 * init() wires the buttons to choose(), which sets one of two flags and closes the popup.
 */
#include "ui/lobby/popups/FacebookConnectPopup.h"

#include "GameClock.h"
#include "Platform.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberUtils.h"
#include "data/currencies/Currency.h"
#include "data/user/Economy.h"
#include "pm/UserPm.h"
#include "services/apple/AppleSignInTask.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/lazy/LazyFeature.h"

constexpr auto kShownKey = "FacebookConnectPopupShown";

void FacebookConnectPopup::showBonuses(
    const Ref<RaraClip>& popup, Text coinsLabel, const Ref<List<Ref<CurrencyData>>>& bonuses)
{
    double coins = CurrencyData::getAmountByProgramName(bonuses, "coins");
    ContainerUtils::updateSmartTextFieldWithSingleParam(popup, coinsLabel, coins);
    ContainerUtils::setVisible(popup, coinsLabel, coins > 0);
    // The currency's name selects the label: a bonus named "gems" fills "bonusAmountLabel_gems".
    for (auto& bonus : presentIn(bonuses))
        ContainerUtils::updateSmartTextFieldWithSingleParam(
            popup, "bonusAmountLabel_" + bonus->programName, bonus->amount);
}

bool FacebookConnectPopup::isForcedToSeePopup()
{
    return ApplicationPm::isDevModeOrTestPlayer() && HostVarsManager::getBoolean("displayFacebookConnectPopup");
}

bool FacebookConnectPopup::shouldDisplayPopupNow()
{
    double shown = HostCookieManager::getAppCookie()->read(kShownKey, 0).toNumber();
    // Written as !(shown > 0) so that a stored value that isn't a number also counts as never
    // shown.
    if (isForcedToSeePopup() || !(shown > 0))
        return true;
    int seconds =
        NumberUtils::parseInt(ApplicationPm::instance->getSystemParameter("facebook.popupDisplayInterval", "0"), 0);
    // The interval is in seconds and the times are in milliseconds: 3600 becomes 3600000. The
    // factor is a double because 3000000 seconds, for example, would overflow a 32-bit int.
    return shown + seconds * 1000. <= GameClock::instance->nowTime();
}

void FacebookConnectPopup::showImpl()
{
    initOnFeatureLoaded(LazyFeature::FacebookConnectPopup, {this, &FacebookConnectPopup::init}, true, kPatienceMs);
}

bool FacebookConnectPopup::offersApple()
{
    // A handler under this name decides only whether Apple is offered; the rest of init() still
    // runs.
    if (auto replaced = notifyAspect<"FacebookConnectPopup.init", bool>(this))
        return *replaced;
    auto platform = Platform::current;
    return !AppleSignInTask::isUserAlreadyConnnectedToApple()
        && (platform->isIOS() || (platform->isEmulator() && HostVarsManager::getBoolean("displayAppleConnectButton")));
}

void FacebookConnectPopup::init()
{
    using Self = FacebookConnectPopup;
    popup = GuiUtils::createClip("com.orvanta.FacebookConnectPopup");
    bool withApple = offersApple();
    popup->putClientProperty("login_to_apple", withApple ? "#With" : "#Without");
    // Also hides the button if the art doesn't use this property.
    ContainerUtils::setVisible(popup, "appleConnectButton", withApple);

    // Not each clip has to contain all these buttons, so a missing one is skipped.
    if (auto button = popup->fish("closeButton"))
        addPopupClosingListener(button);
    if (auto button = popup->fish("connectButton"))
        button->addEventListener("click", {this, &Self::choose, false});
    for (auto* name : {"facebookConnectButton", "facebookConnectButton2"})
        popup->fishSmartButton(name, {this, &Self::choose, false});
    popup->fishSmartButton("appleConnectButton", {this, &Self::choose, true});
    auto economy = UserPm::instance->economy();
    // Without an economy the list is null, and showBonuses() must accept that.
    showBonuses(popup, "bonusAmountLabel", economy ? economy->facebookConnectBonuses : nullptr);
}

void FacebookConnectPopup::popupShown()
{
    HostCookieManager::getAppCookie()->write(kShownKey, GameClock::instance->nowTime());
}

// The flag is set before closing, so that the caller finds it when the popup closes. If the player
// uses the close button instead, both flags stay false.
void FacebookConnectPopup::choose(bool isApple)
{
    (isApple ? _isAppleChosen : _isFacebookChosen) = true;
    closePopup();
}
