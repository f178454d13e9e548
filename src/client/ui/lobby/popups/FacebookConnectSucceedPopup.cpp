/*
 * Shows one of two success popups, chosen by connectToAppleMode. showImpl names the lazy feature
 * and passes init as its callback, so the clip is built after the feature has loaded. init then
 * picks the layout with or without bonuses and fills in the player's name and the amounts.
 */
#include "ui/lobby/popups/FacebookConnectSucceedPopup.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/ListSearch.h"
#include "data/currencies/Currency.h"
#include "pm/UserPm.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/lobby/popups/FacebookConnectPopup.h"

FacebookConnectSucceedPopup::FacebookConnectSucceedPopup(Ref<List<Ref<CurrencyData>>> receivedBonuses)
    : _receivedBonuses(receivedBonuses)
{
    _closePopupOnBackButton = true;
}

void FacebookConnectSucceedPopup::showImpl()
{
    initOnFeatureLoaded(connectToAppleMode ? LazyFeature::AppleSuccessPopup : LazyFeature::FacebookSuccessPopup,
        {this, &FacebookConnectSucceedPopup::init});
}

void FacebookConnectSucceedPopup::init()
{
    // Reads the same flag as showImpl, so the flag must not change while the feature loads.
    popup = GuiUtils::createClip(
        connectToAppleMode ? "com.orvanta.AppleSucceedToConnectPopup" : "com.orvanta.FacebookSucceedToConnectPopup");
    // One amount above 0 is enough: 0 and 500 show the bonus layout, a lone 0 doesn't.
    bool hasBonus = bool(firstIn(_receivedBonuses, [](const CurrencyData& bonus) { return bonus.amount > 0; }));
    ContainerUtils::setVisible(popup, "withBonus", hasBonus);
    ContainerUtils::setVisible(popup, "withoutBonus", !hasBonus);
    ContainerUtils::updateSmartTextFieldWithSingleParam(
        popup, "welcomeLabel", UserPm::instance->user->firstName.toUpper());
    FacebookConnectPopup::showBonuses(popup, "coinsAmountLabel", _receivedBonuses);
    addPopupClosingListener(popup->fish("closeButton"));
    popup->fishSmartButton("closeButton2", {this, [this] { closePopup(); }});
}
