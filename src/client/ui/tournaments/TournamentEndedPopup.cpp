/*
 * Shows the result of an ended tournament, credits the win, and lets the player collect it or play
 * again. The constructor copies rank and win from the player's entry, and these two values decide
 * which labels, buttons and sounds are used. Both buttons pass through choose(), let the coins fly
 * and close the popup after the flight. Whoever opened the popup reads playAgainRequested()
 * afterwards to decide how to go on.
 */
#include "ui/tournaments/TournamentEndedPopup.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TickupHelper.h"
#include "common/utils/TimeoutHelper.h"
#include "data/tournaments/TournamentData.h"
#include "pm/TournamentPm.h"
#include "pm/TournamentTrackingPm.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/tournaments/JoinTournamentPopup.h"
#include "ui/tournaments/TournamentLeaderBoardPopup.h"
#include "v00/ui/slot/tournaments/TournamentSounds.h"

TournamentEndedPopup::TournamentEndedPopup(Ref<TournamentData> data, Text leaderBoardSource)
    : _data(data), _leaderBoardSource(leaderBoardSource)
{
    _closePopupOnBackButton = true;
    // Without an entry for the player the rank stays 0, and the popup takes the form without a
    // win.
    if (auto player = data->appUser()) {
        _rank = player->rank;
        _winAmount = player->winAmount;
    }
}

void TournamentEndedPopup::showImpl()
{
    initOnTournamentFeature(LazyFeature::TournamentEndedPopup, {this, &TournamentEndedPopup::init});
}

void TournamentEndedPopup::init()
{
    createPopup("com.orvanta.tournaments.TournamentEndedPopup");
    ContainerUtils::hideObject(popup, "trophyMc");
    showRoomLogo(_data->roomId);
    showFacts();

    bool hasWon = _winAmount > 0;
    ContainerUtils::setVisible(popup, "winAmountPanel", hasWon);
    ContainerUtils::setVisible(popup, "rankWinLabel", hasWon);
    ContainerUtils::setVisible(popup, "rankNoWinLabel", !hasWon);
    if (hasWon) {
        own(_winAmountLabel = TickupHelper::fish(popup, "winAmountLabel"));
        // Stays empty until popupShown() starts the count, so the amount isn't given away early.
        _winAmountLabel->setText("");
        ContainerUtils::updateSmartTextField(
            popup, "rankWinLabel", "YOU FINISHED " + GuiUtils::getOrdinalString(_rank) + "!");
    }
    initButtons();
}

void TournamentEndedPopup::showFacts()
{
    // Null if the tournament is no longer offered.
    auto definition = TournamentPm::instance->getTournamentDefinition(_data->definitionId);
    // `fact` may be a method such as entryFee() or a field such as totalSpins, and std::invoke
    // reads both. It is touched only if there is a definition.
    auto write = [&](const char* name, auto fact) {
        if (definition)
            ContainerUtils::updateSmartTextFieldWithSingleParam(popup, name, std::invoke(fact, *definition));
        else
            ContainerUtils::hideObject(popup, name);
    };
    write("entryFeeLabel", &TournamentDefinition::entryFee);
    write("spinCountLabel", &TournamentDefinition::totalSpins);
    write("prizeLabel", &TournamentDefinition::topPrize);
    write("playersCountLabel", &TournamentDefinition::playersCount);
}

void TournamentEndedPopup::initButtons()
{
    bool canPlayAgain = _data->tournamentType == TournamentType::SitAndGo;
    // The frame is chosen before the buttons are looked up. "playAgainButton" is fetched only for
    // the SitAndGo frame.
    popup->fishRaraClip("buttonsPanel")->gotoAndStop(canPlayAgain ? "#SitAndGo" : "#Scheduled");
    closeOn("closeButton");
    ContainerUtils::setVisible(popup, "closeButton", !(_winAmount > 0));
    _collectButton = onFirstClick("collectButton", {this, &TournamentEndedPopup::onCollectClicked});
    _collectButton->setVisible(_winAmount > 0);
    if (canPlayAgain)
        _playAgainButton = onFirstClick("playAgainButton", {this, &TournamentEndedPopup::onPlayAgainClicked});
}

// The win is credited on showing, not on a click, because the back button can also close the
// popup. First place has its own sound, which takes precedence over the one for a win. The label
// is null if nothing was won.
void TournamentEndedPopup::popupShown()
{
    creditWin();
    if (_rank == 1)
        TournamentSounds::instance()->EndPopupWin1stPlace->play();
    else if (_winAmount > 0)
        TournamentSounds::instance()->EndPopupWinAny->play();
    if (_winAmountLabel)
        _winAmountLabel->tickup(_winAmount, 1);
}

Ref<BaseOrvixRPCObject> TournamentEndedPopup::sendAcknowledgement()
{
    return TournamentTrackingPm::instance->acknowledgeEndedTournament(_data->id);
}

// The first call finds false, stores true and returns true; later calls return false. This keeps
// the second button from acting while the coins of the first are still flying.
bool TournamentEndedPopup::choose() { return !std::exchange(_hasChosen, true); }

void TournamentEndedPopup::onCollectClicked()
{
    if (!choose())
        return;
    collectFrom(_collectButton);
    TimeoutHelper::invokeLater({this, [this] { closeThen(nullptr); }}, COINS_FLIGHT);
}

void TournamentEndedPopup::onPlayAgainClicked()
{
    if (!choose())
        return;
    // Must be set before the popup closes, because the listeners to its end read it.
    _playAgainRequested = true;
    collectFrom(_playAgainButton);
    if (_winAmount > 0)
        TimeoutHelper::invokeLater({this, &TournamentEndedPopup::playAgain}, COINS_FLIGHT);
    else
        playAgain();
}

// From a room, the way to a new game leads through the lobby. Otherwise the offer opens right
// here, or nothing opens if the tournament is no longer offered.
void TournamentEndedPopup::playAgain()
{
    closeThen(nullptr);
    if (_leaderBoardSource == TournamentLeaderBoardPopup::DURING_TOURNAMENT
        || _leaderBoardSource == TournamentLeaderBoardPopup::TOURNAMENT_ENDED)
        TournamentLeaderBoardPopup::playAgainFromRoom(_data->definitionId);
    else if (auto definition = TournamentPm::instance->getTournamentDefinition(_data->definitionId))
        make<JoinTournamentPopup>(definition, _data->roomId)->show();
}
