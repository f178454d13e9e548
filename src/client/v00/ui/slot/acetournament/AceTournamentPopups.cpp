#include "v00/ui/slot/acetournament/AceTournamentPopups.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/CountdownTimer.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/MessageLabelHelper.h"
#include "common/gui/SmartButton.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/tasks/NoOpTask.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NavigateToUrlHelper.h"
#include "common/utils/TimeSpan.h"
#include "common/utils/TimeoutHelper.h"
#include "data/acetournament/AceTournamentMessages.h"
#include "data/acetournament/AceTournamentMiniGameData.h"
#include "gpu/AvailabilityLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "pm/AceTournamentPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/IApplicationPm.h"
#include "ui/contests/ContestRows.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/acetournament/AceTournamentMiniGameTask.h"
#include "v00/ui/slot/acetournament/AceTournamentSounds.h"
#include "v00/ui/slot/acetournament/AceTournamentViewManager.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"

static Ref<SlotRoomAceTournamentPm> model() { return SlotRoomAceTournamentPm::instance; }
static Ref<AceTournamentSounds> sounds() { return AceTournamentSounds::instance(); }

static Function<void()> backToLobby(Ref<ContestPopup> popup)
{
    return {popup, [popup] { popup->closeThen(&BackToLobbyHelper::goBackWithDefaultTask); }};
}

// ---- Joining ----

AceTournamentJoinPopup::AceTournamentJoinPopup(bool onRoomLogin)
    : _definition(model()->tournamentDefinition()), onRoomLogin(onRoomLogin)
{
}

void AceTournamentJoinPopup::showImpl()
{
    initOnRaraPakInGpu(_definition->joinPopupPakUrl, {this, &AceTournamentJoinPopup::init});
}

void AceTournamentJoinPopup::init()
{
    createPopup("com.orvanta.acetournament.AceTournamentJoinPopup");
    onFirstClick("closeButton", backToLobby(this));
    ContainerUtils::updateSmartTextFieldWithSingleParam(popup, "playersCountLabel", _definition->maxPlayers);

    auto levels = presentIn(_definition->betLevels);
    for (int i = 0; i < std::min(int(levels.size()), 10); ++i) {
        auto button = popup->fishSmartButton(Text("joinButton") + i);
        _joinButtons->push(button);
        if (!button)
            continue;
        auto level = levels[size_t(i)];
        button->clicked()->add({this, &AceTournamentJoinPopup::onJoinClicked, i, level});
        ContainerUtils::updateSmartTextFieldWithSingleParam(button->raraClip(), "joinBetLabel", level->joinBet);
        ContainerUtils::updateSmartTextFieldWithSingleParam(
            button->raraClip(), "firstPrizeLabel", level->firstPlacePrize);
    }
    showFreeEntries();
}

void AceTournamentJoinPopup::showFreeEntries()
{
    auto levels = presentIn(_definition->betLevels);
    for (int i = 0; i < _joinButtons->size(); ++i)
        if (auto button = _joinButtons[i])
            ContainerUtils::setVisible(button->raraClip(), "freeEntryMC", levels[size_t(i)]->hasFreeEntry);
}

void AceTournamentJoinPopup::beforeShowPopup()
{
    if (onRoomLogin)
        sounds()->Welcome->play();
}

void AceTournamentJoinPopup::setJoinButtonsResponsive(bool responsive)
{
    for (auto& button : presentIn(_joinButtons))
        button->setResponsive(responsive);
}

void AceTournamentJoinPopup::onJoinClicked(int index, Ref<AceTournamentBetLevelDefinition> level)
{
    sounds()->JoinClick->play();
    if (!model()->joinTournament(level, {this, &AceTournamentJoinPopup::onJoinResponse}))
        return;
    setJoinButtonsResponsive(false);
    joinAnimationRunning = true;
    ClipUtils::gotoAndPlay(popup, Text("#JoinButton") + index, {this, &AceTournamentJoinPopup::onJoinAnimationEnded});
}

void AceTournamentJoinPopup::onJoinAnimationEnded()
{
    joinAnimationRunning = false;
    closeIfJoined();
}

void AceTournamentJoinPopup::onJoinResponse(Ref<AceTournamentJoinResponse> response)
{
    if (response->tournamentData) {
        joinedTournament = true;
        _joinedData = response->tournamentData;
        return closeIfJoined();
    }
    if (!isClosing()) {
        popup->gotoAndStopIfExists("#Init");
        joinAnimationRunning = false;
        setJoinButtonsResponsive(true);
        showFreeEntries();
    }
    make<AceTournamentRejectedPopup>()->show();
}

void AceTournamentJoinPopup::closeIfJoined()
{
    if (!_joinedData || joinAnimationRunning)
        return;
    auto data = std::exchange(_joinedData, nullptr);
    closeThen(nullptr);
    if (auto manager = AceTournamentViewManager::instance)
        manager->onJoinedTournament(data);
}

void AceTournamentJoinPopup::popupHidden()
{
    ContestPopup::popupHidden();
    // Closed by a key, its animation never ends. The bet is paid all the same.
    onJoinAnimationEnded();
}

void AceTournamentRejectedPopup::showImpl()
{
    auto init = [this] {
        createPopup("com.orvanta.acetournament.AceTournamentRejectedPopup");
        closeOn("closeButton");
    };
    initOnRaraPakInGpu(model()->tournamentDefinition()->joinPopupPakUrl, {this, init});
}

void AceTournamentCanvasRejectPopup::showImpl()
{
    initOnRaraPakInGpu(model()->tournamentDefinition()->joinPopupPakUrl, {this, &AceTournamentCanvasRejectPopup::init});
}

void AceTournamentCanvasRejectPopup::init()
{
    createPopup("com.orvanta.acetournament.AceTournamentCanvasRejectPopup");
    onFirstClick("closeButton", backToLobby(this));
    auto leadToStore = [&](const char* name, const char* page, const char* parameter) {
        Text url = page + ApplicationPm::instance->getSystemParameter(parameter, "");
        if (auto button = popup->fishSmartButton(name))
            button->clicked()->add({this, [url] { NavigateToUrlHelper::navigate(url); }});
    };
    leadToStore("androidButton", "https://play.google.com/store/apps/details?id=", "brand.android.packageName");
    leadToStore("iosButton", "https://apps.apple.com/app/id", "brand.ios.appId");
}

// ---- Waiting ----

void AceTournamentWaitingPopup::createWaiting(Text linkage)
{
    createPopup(linkage);
    onFirstClick("closeButton", backToLobby(this));
    keepRequestingNewData = true;
    requestNewData();
}

void AceTournamentWaitingPopup::requestNewData()
{
    if (!keepRequestingNewData || !model())
        return;
    model()->collectFlyingObjectsAndGetTournamentData();
    TimeoutHelper::invokeLater({this, &AceTournamentWaitingPopup::requestNewData}, 2500);
}

void AceTournamentWaitingPopup::popupHidden()
{
    keepRequestingNewData = false;
    ContestPopup::popupHidden();
}

AceTournamentBeforeStartPopup::AceTournamentBeforeStartPopup(
    Text postfix, bool isModal, bool withDimmer, bool firstPopup)
    : _postfix(postfix), _withDimmer(withDimmer), _firstPopup(firstPopup)
{
    modal = isModal;
}

void AceTournamentBeforeStartPopup::showImpl()
{
    initOnTaskCompleted(make<NoOpTask>(), {this, &AceTournamentBeforeStartPopup::init}, false);
}

void AceTournamentBeforeStartPopup::init()
{
    createWaiting("com.orvanta.acetournament.AceTournamentBeforeStartPopup_" + _postfix);
    auto countdown =
        make<CountdownTimer>(popup->fishSmartTextField("timeLeftLabel"), model()->tournamentData()->startTime, false);
    own(countdown);
    countdown->setTextOnCountdownComplete(popup->getClientProperty("textOnCountdownComplete", "").toText());
    if (!_firstPopup)
        countdown->tickSignal()->add(
            {this, [](double left) { sounds()->playCountdown("BeforeTournamentStartSecs_", left); }});
    countdown->start();
    updateView();
}

void AceTournamentBeforeStartPopup::updateView()
{
    auto data = model()->tournamentData();
    ContainerUtils::updateSmartTextFieldWithSingleParam(popup, "prizePoolLabel", data->prizePool);
    ContainerUtils::updateSmartTextFieldWithSingleParam(popup, "playersCountLabel", data->playersCount);
}

void AceTournamentBeforeStartPopup::beforeShowPopup()
{
    if (_firstPopup)
        sounds()->IntroLoop->playInfinitely();
}

void AceTournamentBeforeStartPopup::popupShown()
{
    constexpr int framesPerSecond = 48;
    int end = popup->getFrameNumber("#CountdownEnd");
    if (end < 0)
        return;
    int framesLeft =
        toInt32(TimeSpan::computeMillisLeft(model()->tournamentData()->startTime) / 1000 * framesPerSecond);
    popup->gotoAndPlayFrame(std::max(end - framesLeft, 0));
}

void AceTournamentBeforeStartPopup::popupHidden()
{
    // Without the room, its sounds have gone already.
    if (_firstPopup && model())
        sounds()->IntroLoop->stop();
    AceTournamentWaitingPopup::popupHidden();
}

static Text endPopupPakUrlOf(Ref<AceTournamentData> data)
{
    return data->endPopupPakUrl ? data->endPopupPakUrl : model()->tournamentDefinition()->endPopupPakUrl;
}

static Ref<ITask> createEndPopupLoadTask()
{
    return make<RaraPakAvailabilityTask>(endPopupPakUrlOf(model()->tournamentData()), AvailabilityLevel::GPU);
}

void AceTournamentCalculatingResultsPopup::showImpl()
{
    auto init = [this] {
        createWaiting("com.orvanta.acetournament.AceTournamentCalculatingResultsPopup");
        createEndPopupLoadTask()->execute();
    };
    initOnTaskCompleted(make<NoOpTask>(), {this, init}, false);
}

void AceTournamentCalculatingResultsPopup::beforeShowPopup()
{
    SlotRoomManager::instance->slotMainStage()->spinButton()->setForceDisabled(true);
    sounds()->CalculatingResults->playInfinitely();
}

void AceTournamentCalculatingResultsPopup::loadEndPopupAndClosePopup(Function<void()> openTournamentEndPopup)
{
    Function<void()> close(this, [this, openTournamentEndPopup] { closeThen(openTournamentEndPopup); });
    auto load = createEndPopupLoadTask();
    load->getCompleteSignal()->addOnce(close);
    load->getErrorSignal()->addOnce({this, [close] { close(); }});
    load->execute();
}

void AceTournamentCalculatingResultsPopup::popupHidden()
{
    if (model())
        sounds()->CalculatingResults->stop();
    AceTournamentWaitingPopup::popupHidden();
}

// ---- The result ----

AceTournamentEndPopupPlayersScroll::AceTournamentEndPopupPlayersScroll(Ref<RaraClip> popupClip)
{
    if (auto clip = popupClip->fishRaraClip("playersList"))
        _list = make<ContestList>(clip);
}

void AceTournamentEndPopupPlayersScroll::update(Ref<List<Ref<AceTournamentPlayerData>>> players)
{
    if (!_list)
        return;
    auto rows = allIn(players, [](auto&) { return true; });
    auto fill = [rows](Ref<RaraClip> row, int i) { make<ContestRowView>(row)->show(Standing::of(*rows[i])); };
    _list->show(rows->size(), {this, fill}, rows->indexOf(firstIn(rows, [](auto& each) { return each.isAppUser(); })));
}

void AceTournamentEndPopupPlayersScroll::destroy() { _list = DestroyUtils::destroy(_list); }

AceTournamentEndPopup::AceTournamentEndPopup(
    Ref<AceTournamentData> tournamentData, Function<void()> joinNewTournamentFunction)
    : _tournamentData(tournamentData), _joinNewTournament(joinNewTournamentFunction)
{
    if (auto player = tournamentData->getAppUser()) {
        _rank = player->rank;
        _score = player->totalScore();
        _winAmount = player->winAmount;
    }
}

void AceTournamentEndPopup::showImpl()
{
    initOnRaraPakInGpu(endPopupPakUrlOf(_tournamentData), {this, &AceTournamentEndPopup::init});
}

void AceTournamentEndPopup::init()
{
    createPopup("com.orvanta.acetournament.AceTournamentEndPopup");
    popup->gotoAndStopIfExists(_winAmount == 0 ? "#NoWin" : _rank == 1 ? "#WinFirstPlace" : "#AnyWin");
    auto players = make<AceTournamentEndPopupPlayersScroll>(popup);
    own(players);
    players->update(_tournamentData->players);
    initButtons();

    auto facts = make<Record>(std::initializer_list<Record::Entry>{
        {"rank", _rank}, {"ordinal", GuiUtils::getOrdinalString(_rank)}, {"prize", _winAmount}, {"score", _score}});
    MessageLabelHelper::updateMessageText(popup, "winLabel", nullptr, facts);
}

void AceTournamentEndPopup::initButtons()
{
    auto playAgain = [this] {
        // Also when it is not all there yet.
        creditWin();
        _joinNewTournament();
    };
    own(_collectButton = onFirstClick("collectButton", {this, &AceTournamentEndPopup::onCollectClicked}));
    _playAgainButton = onFirstClick("playAgainButton", {this, playAgain});
    onFirstClick("closeButton", backToLobby(this));
    _buttonsPanel = popup->fishRaraClip("buttonsPanel");
    if (_winAmount == 0)
        _buttonsPanel->gotoAndStopIfExists("#PlayAgain");
    (_winAmount == 0 ? _collectButton : _playAgainButton)->setVisible(false);
}

void AceTournamentEndPopup::popupShown()
{
    creditWin();
    if (_winAmount == 0)
        sounds()->TournamentEndNoWin->play();
    else
        (_rank == 1 ? sounds()->TournamentEndWin1Place : sounds()->TournamentEndAnyWin)->play();
}

Ref<BaseOrvixRPCObject> AceTournamentEndPopup::sendAcknowledgement()
{
    return AceTournamentPm::instance->ackTournament(_tournamentData->tournamentId);
}

void AceTournamentEndPopup::onCollectClicked()
{
    sounds()->EndPopupCollectClick->play();
    collectFrom(_collectButton);
    _collectButton->setResponsive(false);
    _playAgainButton->setVisible(true);
    TimeoutHelper::invokeLater({this, &AceTournamentEndPopup::offerToPlayAgain}, COINS_FLIGHT);
}

void AceTournamentEndPopup::offerToPlayAgain()
{
    if (!isClosing())
        ClipUtils::gotoAndPlay(
            _buttonsPanel, "#TransitionToPlayAgain", GuiUtils::hideObjectFunction(_collectButton->raraClip()));
}

void AceTournamentEndPopup::beforeHidePopupAnimationStarts()
{
    if (model())
        sounds()->TournamentEndedPopupOutro->play();
}

// ---- The invitation ----

AceTournamentMiniGameTask::AceTournamentMiniGameTask(Ref<AceTournamentMiniGameData> data)
    : PlainRewardMiniGameTask(data, "com.orvanta.minigame.AceTournamentPopup"), _invitation(data)
{
}

void AceTournamentMiniGameTask::finish()
{
    // When its host has gone.
    if (_invitation->openTournament)
        TimeoutHelper::invokeLater(
            {AceTournamentPm::instance, &AceTournamentPm::loginToTournament, _invitation->aceTournamentDefinitionId},
            500);
    PlainRewardMiniGameTask::finish();
}
