/*
 * Shows challenges in clips, popups and the feature bars, and plays what a spin has changed in
 * them. Each NewChallengeView registers with ChallengePm, through which the update tasks reach the
 * views of a challenge by its id. An update task first shows the state before the completion, then
 * celebrates and awards the mini-games, and then shows the new state. ChallengeIndicators keeps
 * one current instance, which loads a package per running challenge and adds the entry when the
 * load is done. Entries are matched by view ids made from the challenge's id.
 */
#include "ui/challenge/ChallengeViews.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/CountdownTimer.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "data/challenge/ChallengeData.h"
#include "data/featurebar/FeatureBar.h"
#include "data/minigame/MiniGameData.h"
#include "pm/challenge/ChallengePm.h"
#include "pm/challenge/SlotRoomChallengePm.h"
#include "rpc/CrossedAnswers.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "ui/GameTimer.h"
#include "ui/common/ClipView.h"
#include "ui/featurebar/FeatureBarViewManager.h"
#include "ui/minigame/MiniGameTaskFactory.h"

// Creates the clip from this package, because the packages of all challenges contain the same names.
static Ref<RaraClip> createClip(const Text& pakUrl, const char* name)
{
    auto pak = RaraPakLibrary::getLibrary(pakUrl);
    if (!pak)
        throw Error("The challenge's package '" + pakUrl + "' is not loaded");
    return pak->createRaraClipInstance(Text("com.orvanta.challenge.") + name);
}

// ---- The view ----

static void showGoal(const Ref<RaraClip>& clip, const ChallengeGoalData& goal)
{
    // An ended goal counts as full whatever its progress says, and negative progress counts as 0.
    double done = goal.isGoalEnded() ? goal.target : std::max(goal.progress, 0.);
    ContainerUtils::updateSmartTextField(clip, "descriptionLabel", goal.description ? goal.description : "");
    ContainerUtils::updateSmartTextField(
        clip, "progressLabel", ContainerUtils::replacePlaceHolders(arrayOf(done, goal.target), "{} / {}"));
    ContainerUtils::setVisible(clip, "completed", goal.isGoalEnded());
    if (auto bar = clip->fishRaraClip("progressBar")) {
        // Without a positive target the bar is either empty or full, which avoids a division by
        // zero. Frames count from 0: with 3 of 4 done and 101 frames, int(0.75 * 100) selects
        // frame 75.
        double share = goal.target > 0 ? done / goal.target : goal.isGoalEnded();
        bar->gotoAndStopFrame(int(share * (bar->totalFrames() - 1)));
    }
}

void NewChallengeView::initByRaraClipProgramName(Ref<RaraClip> clip)
{
    Text programName = clip->getClientProperty("programName").to<Text>();
    auto challenge = programName ? ChallengePm::instance->getChallengeByProgramName(programName) : nullptr;
    // Hides the clip if it has no program name or no challenge matches, so that its unfilled
    // labels don't show.
    if (!challenge)
        return clip->setVisible(false);
    auto view = make<NewChallengeView>(challenge);
    view->destroysWhenRemoved = true;
    view->init(clip, challenge, true, false);
}

double NewChallengeView::challengeId() const { return _challenge->id; }

void NewChallengeView::init(
    Ref<RaraClip> clip, Ref<ChallengeData> challenge, bool opensPopup, bool beforeCompletionFlow)
{
    _clip = clip;
    // From here on updateViews() finds this view, until destroy() unregisters it.
    ChallengePm::instance->registerChallengeView(this);
    // The flag is read here, so it must be set before init() is called. Without it, the owner has
    // to call destroy().
    if (destroysWhenRemoved)
        StageHelper::onRemovedFromStage(clip, {this, &NewChallengeView::destroy});
    if (auto button = opensPopup ? clip->fishSmartButton("openButton") : nullptr)
        button->clicked()->add(this, &NewChallengeView::openPopup);
    ContainerUtils::setVisible(clip, "timer", challenge->endTime > -1);
    if (auto label = clip->fishSmartTextField("endTimeLabel"); label && challenge->endTime > -1)
        _countdown = CountdownTimer::install(label, challenge->endTime);
    update(challenge, beforeCompletionFlow);
}

void NewChallengeView::update(Ref<ChallengeData> challenge, bool beforeCompletionFlow)
{
    // Answers can arrive in a different order than their calls. Data from an earlier call must not
    // overwrite newer data.
    if (isFromEarlierCall(*challenge, *_challenge))
        return;
    // Stored before the early return, so that challengeId() and openPopup() use the newest data
    // even if there is nothing to draw.
    _challenge = challenge;
    auto cycle = challenge->getActiveCycle(beforeCompletionFlow, true);
    auto goals = cycle ? presentIn(cycle->goals) : std::vector<Ref<ChallengeGoalData>>();
    if (!_clip || goals.empty())
        return;
    ContainerUtils::updateSmartTextFieldWithSingleParam(
        _clip, "prizeLabel", challenge->winAmount > 0 ? challenge->winAmount : challenge->prize);
    auto active = challenge->getFirstActiveGoal(beforeCompletionFlow);
    // Without an active goal, for example when all are completed, the last goal stands in for it.
    active = active ? active : goals.back();
    auto rows = _clip->fishClipsByIndex("goal");
    // A clip without rows shows the active goal in its own labels.
    if (rows->isEmpty())
        return showGoal(_clip, *active);
    // If there are more goals than rows, shows those up to the active one.
    int index = std::max(0, cycle->goals->indexOf(active) + 1 - rows->size());
    for (auto row : rows) {
        row->setVisible(index < int(goals.size()));
        if (row->visible())
            showGoal(row, *goals[index++]);
    }
}

void NewChallengeView::openPopup()
{
    if (_clip && _challenge->popupsPakUrl && !_challenge->isExpired() && !BaseMessagePopup::hasOpenModalWindow())
        make<NewChallengePopup>(_challenge)->show();
}

void NewChallengeView::destroy()
{
    // Without a clip, a late call of update() stores its data but draws nothing, and openPopup()
    // does nothing.
    _clip = nullptr;
    _countdown = DestroyUtils::destroy(_countdown);
    if (ChallengePm::instance)
        ChallengePm::instance->unregisterChallengeView(this);
}

// ---- Updates ----

static Ref<ITask> createGame(const Text& source, const Ref<MiniGameData>& miniGame)
{
    // The caller gets a task to run in every case. This one does nothing and stays in place if the
    // mini-game is skipped or its creation fails.
    Ref<ITask> game = make<NoOpTask>();
    // If another spin was answered while a popup was open, the lobby has already offered the mini-game.
    if (!miniGame->source)
        // A mini-game that can't be created must not cost the player the other prizes.
        turn([&] { game = MiniGameTaskFactory::createMiniGamePopupOrTask(source, miniGame); });
    return game;
}

static void appendMiniGame(TaskSequence& tasks, const Text& source, const Ref<MiniGameData>& miniGame)
{
    if (miniGame)
        tasks.appendAsyncTask({miniGame, [source, miniGame] { return createGame(source, miniGame); }});
}

static void appendPrizes(TaskSequence& tasks, ChallengeData& challenge)
{
    for (auto& game : challenge.miniGamesWonNow())
        appendMiniGame(tasks, "Challenge", game);
}

static void updateViews(const Ref<ChallengeData>& challenge, bool beforeCompletionFlow)
{
    for (auto view : ChallengePm::instance->getChallengeViews(challenge->id))
        view->update(challenge, beforeCompletionFlow);
}

NewChallengeUpdateTask::NewChallengeUpdateTask(Ref<ChallengeData> challenge)
{
    if (challenge->isProcessed())
        return;
    // Marked when the task is created, not when it runs. A second task for the same data therefore
    // stays empty, even if both are queued before either starts.
    challenge->markProcessed();
    // Passing true keeps the completed goal on display until the celebration is over. The last
    // step passes false and moves on to the next goal.
    appendMethod(AnyFunction(challenge, [challenge] { updateViews(challenge, true); }));
    if (!challenge->hasCompletedGoalNow())
        return;
    // The popup awards the mini-games itself in dispatchComplete(). Appending them here as well
    // would offer them twice.
    if (challenge->popupsPakUrl)
        appendTask(make<ChallengeProgressPopup>(ChallengeProgressPopupMode::PlayGoalCompletion, challenge));
    else
        appendPrizes(*this, *challenge);
    appendMethod(AnyFunction(challenge, [challenge] { updateViews(challenge, false); }));
}

// Data of the new version goes through NewChallengeUpdateTask, which also updates the views.
// Otherwise a step is appended only if a goal was just completed. `source` is used in the last
// branch; the other two pass "Challenge" to the mini-game.
void ChallengeTask::appendUpdate(Ref<TaskSequence> tasks, Ref<ChallengeData> challenge, Text source)
{
    auto goal = challenge->getCompletedNowGoal();
    if (challenge->newVersion)
        tasks->appendTask(make<NewChallengeUpdateTask>(challenge));
    else if (goal && challenge->popupsPakUrl)
        tasks->appendTask(make<ChallengeProgressPopup>(ChallengeProgressPopupMode::PlayGoalCompletion, challenge));
    else if (goal)
        appendMiniGame(*tasks, source, goal->miniGameData);
}

ChallengeTask::ChallengeTask()
{
    if (!SlotRoomChallengePm::instance)
        return;
    // Takes the list out of ChallengePm, so that the next spin doesn't process it again.
    if (auto waiting = std::exchange(ChallengePm::instance->challengesWaitingToProcessInSpin, nullptr))
        appendTask(ChallengePm::instance->createUpdateTasksFromChallengeDataList(waiting));
    for (auto challenge : SlotRoomChallengePm::instance->challengeDataList())
        appendTask(make<NewChallengeUpdateTask>(challenge));
    // Comes last, so that the indicator of a challenge that has ended stays until its celebration
    // is over.
    appendMethod(AnyFunction(ChallengePm::instance, [] { ChallengeIndicators::refreshCurrent(); }));
}

// ---- Popups ----

ChallengeProgressPopup::ChallengeProgressPopup(Ref<ChallengeProgressPopupMode> mode, Ref<ChallengeData> challenge)
    : challengeData(std::move(challenge)), _mode(std::move(mode))
{
    _closePopupOnBackButton = true;
}

NewChallengePopup::NewChallengePopup(Ref<ChallengeData> challenge)
    : ChallengeProgressPopup(ChallengeProgressPopupMode::Static, std::move(challenge))
{
}

void ChallengeProgressPopup::showImpl()
{
    if (!challengeData)
        challengeData = ChallengePm::instance->getChallengeById(challengeId);
    if (!challengeData)
        throw Error(Text("There is no challenge ") + challengeId);
    bool isWon = _mode == ChallengeProgressPopupMode::PlayGoalCompletion && challengeData->isEndedNow();
    // A package set by the caller has priority. A won challenge without a package of its own for
    // the win uses the general one, which must then contain "WinPopup", because init() chooses the
    // clip by the state and not by the package.
    if (!pakUrl)
        pakUrl = isWon && challengeData->winPopupPakUrl ? challengeData->winPopupPakUrl : challengeData->popupsPakUrl;
    initOnRaraPakInGpu(pakUrl, {this, &ChallengeProgressPopup::init});
}

void ChallengeProgressPopup::init()
{
    bool celebrates = _mode == ChallengeProgressPopupMode::PlayGoalCompletion;
    popup = createClip(pakUrl, !celebrates ? "Popup" : challengeData->isEndedNow() ? "WinPopup" : "GoalPopup");
    auto view = make<NewChallengeView>(challengeData);
    view->destroysWhenRemoved = true;
    // The view must not open another popup from within this one. When celebrating, it shows the
    // goal that was just completed instead of the next one.
    view->init(popup, challengeData, false, celebrates);
    for (auto* name : {"closeButton", "okButton"})
        if (auto button = popup->fishSmartButton(name))
            button->clicked()->add(this, [this] { popupCloseRequest(); });
}

void ChallengeProgressPopup::dispatchComplete()
{
    auto prizes = make<TaskSequence>();
    prizes->setSkipsFailures(true);
    if (_mode == ChallengeProgressPopupMode::PlayGoalCompletion && challengeData)
        appendPrizes(*prizes, *challengeData);
    // The popup's task completes after the last mini-game, so later steps wait for the prizes. The
    // listener is added before execute(), because a sequence without prizes may complete at once.
    prizes->getCompleteSignal()->addOnce(this, [this] { BaseMessagePopup::dispatchComplete(); });
    prizes->execute();
}

// ---- Indicators in the feature bars ----

static bool isRunning(ChallengeData& challenge) { return !challenge.isExpired() && !challenge.isEnded(false); }

static Ref<List<Ref<ChallengeData>>> challengesOfLobby()
{
    return allIn(
        ChallengePm::instance->systemChallenges(), [](auto& each) { return each.lobbyPakUrl && isRunning(each); });
}

Text ChallengeLobbyView::getPakUrl()
{
    Ref<ChallengeData> first;
    for (auto challenge : challengesOfLobby())
        if (!first || challenge->lobbyPakPriority > first->lobbyPakPriority)
            first = challenge;
    return first ? first->lobbyPakUrl : nullptr;
}

Ref<ChallengeLobbyView> ChallengeLobbyView::getChallengeLobbyViewNewOrOld()
{
    return getPakUrl() ? make<ChallengeLobbyView>() : nullptr;
}

Ref<List<Ref<ChallengeData>>> ChallengeIndicators::challenges() const
{
    if (isOfLobby())
        return challengesOfLobby();
    auto room = SlotRoomChallengePm::instance;
    return allIn(
        room ? room->challengeDataList() : nullptr, [](auto& each) { return each.roomPakUrl && isRunning(each); });
}

void ChallengeIndicators::processClip(Ref<RaraClip>)
{
    // The former screen's entries must go before refresh() runs. Lobby and room use the same view
    // ids, so refresh() would take a leftover entry for its own and skip the load.
    if (_current)
        _current->removeIndicators();
    _current = this;
    if (auto room = SlotRoomChallengePm::instance; room && !isOfLobby())
        room->challengeWasReplaced()->add(this, [] { refreshCurrent(); });
    GameTimer::instance()->application()->add(this, &ChallengeIndicators::removeExpired);
    refresh();
}

void ChallengeIndicators::removeExpired()
{
    // Compares the counts first, so that the bars aren't refreshed at each call of the timer.
    if (challenges()->size() < _viewIds->size())
        refresh();
}

void ChallengeIndicators::refreshCurrent()
{
    if (_current)
        _current->refresh();
}

static Text viewIdOf(double challengeId) { return Text("Challenge_") + challengeId; }

static void cancelAll(const Ref<List<Ref<ITask>>>& loads)
{
    for (auto load : loads)
        load->cancel();
}

void ChallengeIndicators::refresh()
{
    auto bars = FeatureBarViewManager::instance();
    // Starts with all former ids and loses those still running. If A and B were shown and B and C
    // run now, A remains in `gone` and is removed, B keeps its entry and C is loaded.
    auto gone = std::exchange(_viewIds, make<List<Text>>());
    auto formerLoads = std::exchange(_loads, make<List<Ref<ITask>>>());
    for (auto challenge : challenges()) {
        Text viewId = viewIdOf(challenge->id);
        gone->remove(viewId);
        _viewIds->push(viewId);
        // A challenge whose load was still pending has no entry yet. It gets a new load here, and
        // the former one is cancelled below.
        if (bars->findEntryViewByViewId(viewId))
            continue;
        _loads->push(ClipView::load(isOfLobby() ? challenge->lobbyPakUrl : challenge->roomPakUrl,
            {this, &ChallengeIndicators::addIndicator, challenge->id}));
    }
    cancelAll(formerLoads);
    for (auto viewId : gone)
        bars->removeEntryByViewId(viewId);
}

void ChallengeIndicators::addIndicator(double challengeId)
{
    // Another screen may have become current while the package was loading.
    if (_current != this)
        return;
    // Looks the challenge up again by its id, because it may have ended or its data may have been
    // replaced during the load.
    auto challenge = firstIn(challenges(), [&](auto& each) { return each.id == challengeId; });
    if (!challenge)
        return;
    bool inLobby = isOfLobby();
    auto clip = createClip(inLobby ? challenge->lobbyPakUrl : challenge->roomPakUrl, "Indicator");
    auto view = make<NewChallengeView>(challenge);
    view->init(clip, challenge, true, false);
    // The former view of this challenge would otherwise stay registered and keep its countdown.
    if (auto old = _views->get(viewIdOf(challengeId)).as<NewChallengeView>())
        old->destroy();
    _views->set(viewIdOf(challengeId), view);
    auto corner = inLobby ? challenge->lobbyFeatureBarLocation : challenge->roomFeatureBarLocation;
    auto entry = make<FeatureBarEntry2>(corner ? corner : FeatureBarLocation::TOP_LEFT,
        inLobby ? ApplicationGameViewContext::Lobby : ApplicationGameViewContext::Room,
        inLobby ? challenge->lobbyFeatureBarPriority : challenge->roomFeatureBarPriority, clip, viewIdOf(challengeId));
    FeatureBarViewManager::instance()->addOrReplaceEntry(entry, viewIdOf(challengeId));
}

void ChallengeIndicators::removeIndicators()
{
    // Loads and timer are stopped first, since both could add indicators again.
    cancelAll(_loads);
    GameTimer::instance()->application()->remove(this, &ChallengeIndicators::removeExpired);
    for (auto viewId : std::exchange(_viewIds, make<List<Text>>()))
        FeatureBarViewManager::instance()->removeEntryByViewId(viewId);
    DestroyUtils::destroyAll(std::exchange(_views, make<Dictionary>())->values());
}

void ChallengeIndicators::destroy()
{
    // If another instance has taken over, processClip() has already emptied this one's lists. Its
    // successor's entries, which can have the same ids, are then left alone, and `_current` stays
    // as it is.
    removeIndicators();
    if (_current == this)
        _current = nullptr;
}
