/*
 * Builds the clips of both popups once their package is ready for display. The result popup reads
 * the player's share from the jackpot data, fills the winner rows, and reports the jackpot as
 * acknowledged. Both of its buttons end in a close request, and the balance is requested in
 * beforeClosePopup(), so it doesn't matter which one the player uses.
 */
#include "ui/raraJackpot/RaraJackpotPopups.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/utils/ListSearch.h"
#include "data/starjackpot/RaraJackpotData.h"
#include "pm/RaraJackpotTrackingPm.h"
#include "pm/UserPm.h"
#include "ui/common/ClipView.h"

RaraJackpotInfoPopup::RaraJackpotInfoPopup(Text pakUrl) : _pakUrl(pakUrl) { _closePopupOnBackButton = true; }

void RaraJackpotInfoPopup::showImpl() { initOnRaraPakInGpu(_pakUrl, {this, &RaraJackpotInfoPopup::init}); }

void RaraJackpotInfoPopup::init()
{
    popup = ClipView::createClip(_pakUrl, "com.orvanta.starjackpot.InfoPopup");
    for (auto* name : {"closeButton", "okButton"})
        popup->fishSmartButton(name, {this, [this] { popupCloseRequest(); }});
}

RaraJackpotEndedPopup::RaraJackpotEndedPopup(Ref<RaraJackpotData> jackpotData, Ref<Signal<>> completeSignal)
    : _jackpotData(jackpotData)
{
    _closePopupOnBackButton = true;
    if (completeSignal)
        setCompleteSignal(completeSignal);
}

double RaraJackpotEndedPopup::winAmount() const
{
    // A player without an entry in the jackpot counts as having won 0. This selects "#NoWin" and
    // avoids the balance request.
    auto own = _jackpotData->appUser();
    return own ? own->winAmount : 0;
}

void RaraJackpotEndedPopup::showImpl()
{
    // Without a package there is nothing to show. Closing at once lets whoever waits for the popup
    // continue.
    if (!_jackpotData->endPopupPakUrl)
        return closePopup();
    initOnRaraPakInGpu(_jackpotData->endPopupPakUrl, {this, &RaraJackpotEndedPopup::init});
}

void RaraJackpotEndedPopup::init()
{
    popup = ClipView::createClip(_jackpotData->endPopupPakUrl, "com.orvanta.starjackpot.EndedPopup");
    popup->gotoAndStopIfExists(winAmount() > 0 ? "#Won" : "#NoWin");
    ContainerUtils::updateSmartTextFieldNumber(popup, "prizeLabel", winAmount());
    ContainerUtils::updateSmartTextFieldWithSingleParam(popup, "poolLabel", _jackpotData->prizePool);
    if (auto own = _jackpotData->appUser())
        ContainerUtils::updateSmartTextFieldWithSingleParam(popup, "placeLabel", GuiUtils::getOrdinalString(own->rank));
    else
        ContainerUtils::hideObject(popup, "placeLabel");

    // The rows are filled in the order of this list. With three rows and two players, the third
    // row is hidden; players beyond the last row are left out. The index moves on only after both
    // labels of a row have been written.
    auto players = presentIn(_jackpotData->players);
    size_t place = 0;
    for (auto row : popup->fishClipsByIndex("winner_")) {
        row->setVisible(place < players.size());
        if (row->visible()) {
            ContainerUtils::updateSmartTextField(row, "nameLabel", players[place]->fullName);
            ContainerUtils::updateSmartTextFieldNumber(row, "amountLabel", players[place++]->winAmount);
        }
    }
    popup->fishSmartButton("collectButton", {this, &RaraJackpotEndedPopup::onCollectClicked});
    popup->fishSmartButton("closeButton", {this, [this] { popupCloseRequest(); }});
    RaraJackpotTrackingPm::instance->acknowledgeEndedJackpot(_jackpotData->id);
}

void RaraJackpotEndedPopup::onCollectClicked()
{
    // This is only the animation, and it starts from the button, so it comes before the close
    // request.
    CoinsLauncherHelper::moveCoinsToTopBar(popup->fish("collectButton"));
    popupCloseRequest();
}

void RaraJackpotEndedPopup::beforeClosePopup()
{
    // The flag is tested last, so it is set only when the request is really sent. A second call
    // then sends nothing.
    if (winAmount() > 0 && UserPm::instance && !std::exchange(_hasAskedForBalance, true))
        UserPm::instance->updateUserBalanceFromServer();
}
