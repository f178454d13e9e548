/*
 * Shows a tournament's standings in a popup and keeps them current until it is hidden. Once the
 * feature is there, init builds the art, takes over the shared model and gives it the tournament's
 * id. Each arrival of data then refreshes the list and may open a greeting or a result on top,
 * while a timer keeps the remaining time current in between. The model is shared by the popups of
 * this kind, so _current names the one that it serves: a popup that has been replaced neither
 * reads it on a tick nor clears it when hidden.
 */
#include "ui/tournaments/TournamentLeaderBoardPopup.h"

#include "GameClock.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/tasks/MethodTask.h"
#include "common/utils/TimeSpan.h"
#include "data/tournaments/TournamentData.h"
#include "pm/TournamentLeaderBoardPm.h"
#include "pm/TournamentPm.h"
#include "pm/TournamentTrackingPm.h"
#include "ui/GameTimer.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/tournaments/TournamentCompletedPopup.h"
#include "ui/tournaments/TournamentEndedPopup.h"
#include "ui/tournaments/TournamentLeaderBoardView.h"

TournamentLeaderBoardPopup::TournamentLeaderBoardPopup(
    double tournamentId, Ref<TournamentType> tournamentType, Text source)
    : _tournamentId(tournamentId), _tournamentType(tournamentType), _source(source)
{
}

void TournamentLeaderBoardPopup::showImpl()
{
    initOnTournamentFeature(LazyFeature::TournamentLeaderboardPopup, {this, &TournamentLeaderBoardPopup::init});
}

void TournamentLeaderBoardPopup::init()
{
    createPopup("com.orvanta.tournaments.TournamentLeaderBoardPopup");
    own(_view = make<TournamentLeaderBoardView>(popup, _source));
    initButtons();

    // The last spin can end while the standings are open, which opens another popup of this kind.
    auto model = TournamentLeaderBoardPm::instance;
    // _current has to change before the other popup closes. Its popupHidden then finds another
    // popup there and leaves the model alone, which from now on serves this one.
    if (auto other = std::exchange(_current, this); other && other->popup && other->popup->stage())
        other->closeThen(nullptr);
    model->clear();
    // The listener is added before the id is set, so that data arriving during setTournamentId
    // isn't missed.
    model->tournamentDataArrived()->add(this, &TournamentLeaderBoardPopup::onTournamentDataArrived);
    model->setTournamentId(_tournamentId);

    // Stays blank until the first data, as onTimerTick returns early without them.
    ContainerUtils::updateSmartTextField(popup, "timeRemainingLabel", "");
    GameTimer::instance()->application()->add(this, &TournamentLeaderBoardPopup::onTimerTick);
}

// Picks the frame of the button panel by source, and after the end also by type. LOBBY gives
// "#Lobby" with a close button, while TOURNAMENT_ENDED gives "#TournamentEnded_" plus the type's
// name. An unknown source throws.
void TournamentLeaderBoardPopup::initButtons()
{
    auto panel = popup->fishRaraClip("buttonsPanel");
    if (_source == DURING_TOURNAMENT || _source == LOBBY) {
        panel->gotoAndStop("#" + _source);
        return closeOn(_source == LOBBY ? "closePopupButton" : "backToGameButton");
    }
    if (_source != TOURNAMENT_ENDED)
        throw Error("Unknown Source: " + _source);

    // Without a type the popup counts as Scheduled, and so gets no button to play again.
    Ref<TournamentType> type = _tournamentType ? _tournamentType : TournamentType::Scheduled.ref();
    panel->gotoAndStop("#" + _source + "_" + type->name());
    onFirstClick("backToLobbyButton", {this, &TournamentLeaderBoardPopup::onBackToLobbyClicked});
    if (type == TournamentType::SitAndGo)
        onFirstClick("playAgainButton", {this, &TournamentLeaderBoardPopup::onPlayAgainClicked});
}

void TournamentLeaderBoardPopup::onBackToLobbyClicked()
{
    closeThen(nullptr);
    BackToLobbyHelper::goBackWithDefaultTask();
}

void TournamentLeaderBoardPopup::playAgainFromRoom(double definitionId)
{
    BackToLobbyHelper::goBackWithTask_StayInLobby(
        MethodTask::create({TournamentPm::instance, &TournamentPm::showTournamentJoinPopup}, arrayOf(definitionId)));
}

void TournamentLeaderBoardPopup::onPlayAgainClicked()
{
    auto data = TournamentLeaderBoardPm::instance->getTournamentData();
    // Without data there is no definition to offer, so the player just goes back to the lobby.
    if (!data)
        return onBackToLobbyClicked();
    // The definition comes from the model, so this is done before closing, as popupHidden clears
    // the model.
    playAgainFromRoom(data->definitionId);
    closeThen(nullptr);
}

// Can run many times for one popup, as it is called for each arrival of data.
void TournamentLeaderBoardPopup::onTournamentDataArrived()
{
    auto data = TournamentLeaderBoardPm::instance->getTournamentData();
    if (!data || isClosing())
        return;
    GuiUtils::removeAllAndFromParent(popup->fishRaraClip("loadingIndicator"));
    _view->update(data);
    // Brings the time, header and explanation in line with the new data without waiting for the
    // next tick.
    onTimerTick();

    if (_source == TOURNAMENT_ENDED && !_wasCompletedPopupShown)
        greet(data);
    // An open greeting holds the result back until data arrive after it has closed. _endedPopup
    // stays set until this popup is hidden, so the result appears at most once.
    if (data->ended && !data->acked && !_endedPopup && !_completedPopup)
        showResult(data);
}

void TournamentLeaderBoardPopup::greet(Ref<TournamentData> data)
{
    _wasCompletedPopupShown = true;
    // True if the player is done before the tournament expires: an expiry of 5000 gives true at
    // 4000 and false at 6000.
    _completedPopup = make<TournamentCompletedPopup>(data->expiryTime >= GameClock::instance->nowTime());
    _completedPopup->getCompleteSignal()->addOnce(this, [this] { _completedPopup = nullptr; });
    _completedPopup->show();
}

void TournamentLeaderBoardPopup::showResult(Ref<TournamentData> data)
{
    TournamentTrackingPm::instance->markTournamentHasShown(data->id);
    auto result = _endedPopup = make<TournamentEndedPopup>(data, _source);
    // Captures its own reference to the result, since popupHidden may reset _endedPopup before the
    // signal comes.
    auto onClosed = [this, result] {
        if (result->playAgainRequested())
            closeThen(nullptr);
    };
    result->getCompleteSignal()->addOnce(this, onClosed);
    result->show();
}

void TournamentLeaderBoardPopup::onTimerTick()
{
    // A popup that has been replaced gets null here, as the model may already hold another
    // tournament.
    auto data = _current == this ? TournamentLeaderBoardPm::instance->getTournamentData() : nullptr;
    if (!data)
        return;
    // Null after the end, which turns the label into dashes and hides the clock.
    Text timeLeft = data->ended ? nullptr : TimeSpan::formatTimeLeftUntilDate(data->expiryTime);
    ContainerUtils::updateSmartTextField(popup, "timeRemainingLabel", timeLeft ? timeLeft : "--:--:--");
    ContainerUtils::setVisible(popup, "clock", bool(timeLeft));

    bool isOver = data->isOver();
    // A running SitAndGo shows "#MaxPrizes", and other types or a missing one "#CurrentPrizes".
    // Once it is over, "#Prizes" replaces either.
    const char* whileRunning = data->tournamentType == TournamentType::SitAndGo ? "#MaxPrizes" : "#CurrentPrizes";
    if (auto header = popup->fishRaraClip("prizesHeader"))
        header->gotoAndStopIfExists(isOver ? "#Prizes" : whileRunning);
    auto explanation = popup->fishRaraClip("explainPanel");
    explanation->setVisible(!isOver);
    if (data->tournamentType)
        explanation->gotoAndStopIfExists("#" + data->tournamentType->name());
}

void TournamentLeaderBoardPopup::popupHidden()
{
    GameTimer::instance()->application()->remove(this, &TournamentLeaderBoardPopup::onTimerTick);
    if (_current == this) {
        _current = nullptr;
        if (auto model = TournamentLeaderBoardPm::instance)
            model->clear();
    }
    _view = nullptr;
    _endedPopup = nullptr;
    ContestPopup::popupHidden();
}
