/*
 * Offers a tournament, sends the request to join it, and takes the player from the lobby into the
 * room once the server accepts. A click on the play button checks the balance, locks the button
 * and connects to the signals of TournamentPm. The answer then leads to the room, to the popups
 * for missing coins, or to a notice of rejection. It is kept in _joinResponse, because enterRoom()
 * and takeScoreAndBalance() run later, after the popup has been told to close. On the way into the
 * room, the new balance is applied between switching the highlight in the top bar on and off.
 */
#include "ui/tournaments/JoinTournamentPopup.h"

#include "GameSignals.h"
#include "com/kelvark/CoreUtils.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/CountdownTimer.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TickupHelper.h"
#include "common/tasks/MethodTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/TimeSpan.h"
#include "common/utils/TimeoutHelper.h"
#include "data/tournaments/TournamentMessages.h"
#include "platform/log/Log.h"
#include "pm/CoinLedger.h"
#include "pm/InsufficientFundsHelper.h"
#include "pm/LobbyPm.h"
#include "pm/TournamentPm.h"
#include "pm/UserPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/contests/ContestRows.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/rooms/SharedSlotRoomVars.h"
#include "ui/topbar/ITopBarView.h"
#include "ui/tournaments/TournamentLeaderBoardPopup.h"
#include "v00/ui/slot/tournaments/TournamentSounds.h"

static constinit Log logger(JoinTournamentPopup::record);

// Works without an open popup. If the room is unknown, the lobby stays as it is, so a return from
// here doesn't mean that the change of rooms has begun. The ids are captured by value, because the
// task can run after this method has returned.
void JoinTournamentPopup::enterTournamentRoom(double tournamentId, double roomId)
{
    if (!LobbyPm::instance->isRoomExists(roomId))
        return logger.error("The tournament {0} has an unknown room: {1}", tournamentId, roomId);
    // Set the tournament only after the lobby has been left, because leaving a room resets these values.
    auto enter = [tournamentId, roomId] {
        SharedSlotRoomVars::instance()->tournamentId = tournamentId;
        LobbyPm::instance->requestLoginToRoomById(roomId);
    };
    BackToLobbyHelper::leaveLobby(MethodTask::create({LobbyPm::instance, enter}));
}

// ---- The offer ----

TournamentPrizeListView::TournamentPrizeListView(Ref<RaraClip> clip, Ref<TournamentDefinition> definition)
{
    // A clip without "prizeList" is accepted. The view then shows nothing, and _list stays null.
    auto pane = clip->fishRaraClip("prizeList");
    if (!pane)
        return;
    // The predicate accepts every entry, so the row index `i` counts through the whole list. The
    // list and the multiplier are captured by value, because rows may be filled after the
    // constructor has returned. With a multiplier of 3, a prize of 1000 is shown as 3000.
    auto prizes = allIn(definition->prizes, [](auto&) { return true; });
    auto fill = [prizes, multiplier = definition->getMultiplier()](Ref<RaraClip> row, int i) {
        ContestList::fillPrize(row, prizes[i]->rank, prizes[i]->rank, prizes[i]->winAmount * multiplier);
    };
    _list = make<ContestList>(pane);
    _list->show(prizes->size(), {this, fill});
}

void TournamentPrizeListView::destroy() { _list = DestroyUtils::destroy(_list); }

// Uses the same lazy feature as the offer itself. The clip is created in the callback, not here.
void TournamentRejectedPopup::showImpl()
{
    auto init = [this] {
        createPopup("com.orvanta.tournaments.TournamentRejectedPopup");
        closeOn("closeButton");
    };
    initOnTournamentFeature(LazyFeature::TournamentJoinPopup, {this, init});
}

JoinTournamentPopup::JoinTournamentPopup(Ref<TournamentDefinition> definition, double roomId)
    : _definition(definition), _roomId(roomId)
{
    _closePopupOnBackButton = true;
}

void JoinTournamentPopup::showImpl()
{
    initOnTournamentFeature(LazyFeature::TournamentJoinPopup, {this, &JoinTournamentPopup::init});
}

// The clip must be created first, because the steps after it look up their parts in `popup`.
void JoinTournamentPopup::init()
{
    createPopup("com.orvanta.tournaments.JoinTournamentPopup");
    showRoomLogo(_roomId);
    showFacts();
    showTime();
    own(make<TournamentPrizeListView>(popup, _definition));

    own(_playButton = popup->fishSmartButton("playButton"));
    _playButton->clicked()->add(this, &JoinTournamentPopup::onPlayClicked);
    ContainerUtils::hideObject(_playButton->raraClip(), "promotionBadge");
    closeOn("closeButton");
}

void JoinTournamentPopup::showFacts()
{
    auto write = [&](const char* name, Text text) { ContainerUtils::updateSmartTextField(popup, name, text); };
    Text players = Text::of(_definition->playersCount()), spins = Text::of(_definition->totalSpins);
    // One program has a fixed slogan. The others get their own numbers: 50 players and 20 spins
    // give "50 PLAYERS, 20 SPINS".
    write("detailsLabel",
        _definition->programName == "ScheduledFreeVIP"
            ? "PLAY OUR DAILY TOURNAMENT FOR YOUR CHANCE TO BE THE BEST AND WIN BIG!"
            : Text("${players} PLAYERS, ${spins} SPINS").replace("${players}", players).replace("${spins}", spins));
    write("playersLabel", players);
    write("totalSpinsLabel", spins);
    write("prizeLabel", NumberFormatUtils::formatNumber(_definition->topPrize()));
    write("totalPrizeLabel", NumberFormatUtils::formatNumber(_definition->prizePool()));
    write("entryFeeLabel", NumberFormatUtils::formatNumber(_definition->entryFee()));
    // The art holds a variant for a paid and for a free entry, so the one that doesn't apply is
    // hidden. A fee of 0 hides "entryFeeMC".
    ContainerUtils::hideObject(popup, _definition->entryFee() > 0 ? "zeroEntryFeeMC" : "entryFeeMC");
}

// A SitAndGo tournament shows its maximum duration as a fixed text, the others count down to their
// expiry time. The headers are moved to the matching frames, and a header that the art lacks is
// skipped. When the countdown ends, its header is hidden too.
void JoinTournamentPopup::showTime()
{
    bool hasSeats = _definition->tournamentType == TournamentType::SitAndGo;
    auto head = [&](const char* name, const char* withSeats, const char* scheduled) {
        if (auto header = popup->fishRaraClip(name))
            header->gotoAndStopIfExists(hasSeats ? withSeats : scheduled);
    };
    head("playersLabelHeader", "#MaxPlayers", "#CurrentPlayers");
    head("durationLabelHeader", "#Duration", "#EndsIn");
    head("prizeLabelHeader", "#TopPrize", "#CurrentPrize");

    if (hasSeats)
        ContainerUtils::updateSmartTextField(
            popup, "durationLabel", TimeSpan::fromSeconds(_definition->maxDurationInSecs)->toHourMinuteSecondsString());
    else
        CountdownTimer::installUntilRemovedFromStage(popup->fishSmartTextField("durationLabel"),
            _definition->tournamentExpiryTime,
            {this, [this] { ContainerUtils::hideObject(popup, "durationLabelHeader"); }});
}

// The listeners for the answer are not removed here, so an answer can still arrive later. From now
// on _playButton is null, which showOutOfCoins() has to allow for.
void JoinTournamentPopup::popupHidden()
{
    _playButton = nullptr;
    ContestPopup::popupHidden();
}

// ---- Joining ----

void JoinTournamentPopup::onPlayClicked()
{
    // A balance equal to the fee is enough: 500 coins pay a fee of 500. The server can still
    // reject the request for lack of coins, so onJoinTournamentResponse() handles that case as
    // well.
    if (UserPm::instance->userBalanceModel() < _definition->entryFee())
        return showOutOfCoins();

    TournamentSounds::instance()->PlayButtonClicked->play();
    _playButton->setPrefix("Requesting");
    // A second click before the answer must not send a second request.
    _playButton->setResponsive(false);
    ContainerUtils::hideObject(_playButton->raraClip(), "promotionBadge");

    auto model = TournamentPm::instance;
    // Connected before the request is sent, so that the answer can't be missed.
    model->joinTournamentResponse()->add(this, &JoinTournamentPopup::onJoinTournamentResponse);
    _joinRequestTime = CoreUtils::getTimer2();
    model->joinTournament(_definition->id, _roomId);
    // Connected after the request, so that a signal sent during this popup's own call doesn't
    // reach onJoinRequested() and end the waiting at once.
    model->joinRequested()->add(this, &JoinTournamentPopup::onJoinRequested);
}

// If the call of this popup has failed, the popup must not handle the answer to the player's next attempt.
void JoinTournamentPopup::onJoinRequested(double definitionId)
{
    if (definitionId == _definition->id)
        stopWaiting();
}

// Both listeners are removed together, so one click leads to one handled answer at most.
void JoinTournamentPopup::stopWaiting()
{
    TournamentPm::instance->joinTournamentResponse()->remove(this, &JoinTournamentPopup::onJoinTournamentResponse);
    TournamentPm::instance->joinRequested()->remove(this, &JoinTournamentPopup::onJoinRequested);
}

// Called before a request and also after a rejection. In the second case the button is still
// locked and says "Requesting", so it is reset for another try.
void JoinTournamentPopup::showOutOfCoins()
{
    if (_playButton) {
        _playButton->setPrefix(nullptr);
        _playButton->setResponsive(true);
        ContainerUtils::hideObject(_playButton->raraClip(), "promotionBadge");
    }
    InsufficientFundsHelper::showInsufficientFundsPopups("join_tournament", "Coins");
}

void JoinTournamentPopup::onJoinTournamentResponse(Ref<JoinTournamentResponse> response)
{
    // An answer about another tournament must leave this popup waiting.
    if (response->tournamentDefinitionId != _definition->id)
        return;
    stopWaiting();
    _joinResponse = response;
    logger.debug("Processing JoinTournamentResponse result: {0}   and tournamentId={1}", response->joinStatus,
        response->tournamentId);

    if (response->joinStatus == TournamentJoinStatus::Success) {
        Function<void()> leave(this, [this] { closeThen({this, &JoinTournamentPopup::enterRoom}); });
        // The time counts from the click. An answer after 900 ms waits for another 1600 ms, and an
        // answer after 3000 ms goes on at once.
        if (int wait = GuiUtils::getTimeLeftUntil(_joinRequestTime, MIN_TIME_BETWEEN_REQUEST_AND_JOIN); wait > 0)
            TimeoutHelper::invokeLater(leave, wait);
        else
            leave();
    } else if (response->joinStatus == TournamentJoinStatus::RejectedInsufficientFunds) {
        showOutOfCoins();
    } else if (response->joinStatus == TournamentJoinStatus::RejectedOther) {
        // The offer stays open until the notice is done, and then closes without a further step.
        auto rejected = make<TournamentRejectedPopup>();
        rejected->getCompleteSignal()->addOnce(this, [this] { closeThen(nullptr); });
        rejected->show();
    }
}

void JoinTournamentPopup::enterRoom()
{
    // The player has entered another room in the meantime. The tournament has been joined, and can be entered from the
    // lobby.
    if (!ApplicationGameView::isLobbyShown())
        return CoinLedger::takeBalance(_joinResponse->balance, _joinResponse);
    // For an unknown room this only logs an error. The steps below run all the same, so the new
    // balance is applied in that case too.
    enterTournamentRoom(_joinResponse->tournamentId, _roomId);

    auto steps = make<TaskSequence>();
    // Adds nothing if there is no top bar or if it has no task for the highlight, so the other
    // steps don't depend on it.
    auto highlight = [&](bool visible) {
        if (auto topBar = TopBarViewHelper::getInstance())
            if (auto task = topBar->getHighlightVisibilityTask(visible))
                steps->appendTask(task);
    };
    // Reads _leveledUp when the step runs, so it must come after takeScoreAndBalance(). The
    // celebrated level is set before the signal, so that listeners already see the new value.
    auto tellOfLevel = [this] {
        if (!_leveledUp)
            return;
        auto player = UserPm::instance;
        player->celebratedLevelNumber = player->levelNumber();
        GameSignals::instance->leveledUp->dispatch(player->levelNumber());
    };
    steps->appendFrameDelay(200);
    highlight(true);
    steps->appendMethod({this, &JoinTournamentPopup::takeScoreAndBalance});
    highlight(false);
    steps->appendMethod({this, tellOfLevel});
    steps->execute();
}

// A score of 1200 in the answer doesn't lower a local score of 1500. Whether the update has raised
// the level is kept for the step that announces it.
void JoinTournamentPopup::takeScoreAndBalance()
{
    double balance = CoinLedger::balanceAfter(_joinResponse->balance, _joinResponse);
    // The player may have spun since the answer arrived.
    double score = std::max(_joinResponse->score, UserPm::instance->userScore());
    _leveledUp = UserPm::instance->updateUserData(score, balance, true, true);
}
