/*
 * Shows the names, scores and spins left of both players of a match, either beside the reels or in
 * another clip that has the two panels. In the room, the user's view follows spin requests and the
 * score signal, while the opponent's view follows the match updates. A gain is first stored as the
 * last known score and then animated, and a gain that arrives meanwhile is played afterwards. The
 * leader is found by comparing the displayed scores, so each view needs its opponent to be set
 * before a score changes. The container builds the pair anew for each match, and places and scales
 * it once the room has a layout.
 */
#include "v00/ui/slot/matches/MatchPlayersView.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/gui/StageOrientation.h"
#include "common/gui/TickupHelper.h"
#include "common/gui/VisibilityHelper.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/HashSet.h"
#include "data/lobby/RoomState.h"
#include "data/matches/MatchData.h"
#include "data/slot/SpinData.h"
#include "platform/log/Log.h"
#include "pm/ProfilePicturesCache.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/layout2/ComponentLayoutConfiguration.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/application/SlotSideDummyLayoutComponent.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/matches/MatchSoundPlayer.h"
#include "v00/ui/slot/matches/SlotRoomMatchPm.h"

static constinit Log logger(MatchPlayersView::record);

// Some parts of a clip only mark a place or a size. They are hidden but still returned, so that
// their geometry can be used; the result is null if the clip has no such part.
static Ref<DisplayObject> fishHidden(const Ref<RaraClip>& clip, const char* name)
{
    auto part = clip->fish(name);
    if (part)
        part->setVisible(false);
    return part;
}

// Returns null if no match is running.
static Ref<MatchData> matchOfRoom()
{
    return SlotRoomMatchPm::instance ? SlotRoomMatchPm::instance->matchData() : nullptr;
}

// ---- One player ----

bool MatchPlayerView::isAppUser() const { return _role == MatchPlayerRole::AppUser; }

double MatchPlayerView::visualScore() const { return scoreLabel->value(); }

void MatchPlayerView::setView(Ref<RaraClip> view, bool visible)
{
    if (!view)
        return;
    _view = view;
    view->setVisible(visible);
    _leaderIndicator = make<VisibilityHelper>(view, "Leader_", true);
    // Hides the mark without animation. updateLeaderIndicator relies on this state to notice when
    // the user takes the lead for the first time.
    _leaderIndicator->getVisibilityTask(false, false)->execute();
    winScoreIndicator = view->fishRaraClip("winScoreIndicator");
    playerNameLabel = as<ITextField>(view->fishSmartTextField("playerNameLabel"));
    profileImage = view->fishRaraClip("profileImage");
    scoreLabelMC = view->fishRaraClip("scoreLabelMC");
    scoreLabel = TickupHelper::fish(scoreLabelMC, "scoreLabel");
    spinsLeftLabelMC = view->fishRaraClip("spinsLeftLabelMC");
    spinsLeftLabel = TickupHelper::fish(spinsLeftLabelMC, "spinsLeftLabel");
    boosterIndication = as<RaraClip>(fishHidden(view, "boosterWonIndicator"));
    scoreDeltaMC = view->fishRaraClip("scoreDelta");
    ClipUtils::gotoVisible(scoreDeltaMC, false, false);
    // The score animation only plays "#Show" and "#Hide" on this clip and never sets its
    // visibility, so it has to be switched on here.
    scoreDeltaMC->setVisible(true);
    scoreDelta = TickupHelper::fish(scoreDeltaMC, "deltaLabel", "+");
    _boosterParticlesTarget = fishHidden(view, "boosterParticlesTarget");
    _bounds = fishHidden(view, "matchPlayerViewBounds");
}

void MatchPlayerView::initialize(Ref<MatchData> matchData, bool installListeners)
{
    updateInitialData(matchData);
    _followsRoom = installListeners;
    if (!installListeners)
        return;
    auto pm = SlotRoomMatchPm::instance;
    // The opponent's view needs only the match updates. The listeners below are for the user's
    // view, whose score waits for the signal that the reels' win is being shown.
    if (!isAppUser())
        return pm->matchUpdate()->add(this, &MatchPlayerView::updateOpponentData);
    if (SlotRoomManager::isActive())
        SlotRoomManager::instance->signals()->spinRequest()->add(this, &MatchPlayerView::onSpinRequest);
    pm->matchScoreVisuallyUpdating->add(this, &MatchPlayerView::onScoreVisuallyUpdating);
}

void MatchPlayerView::updateInitialData(Ref<MatchData> matchData)
{
    auto player = matchData->getPlayerByRole(_role);
    // Label and last known score start out equal, so the score that a player already has isn't
    // animated as a gain.
    scoreLabel->clearAndSetValue(lastKnownScore = player->score);
    spinsLeftLabel->setValue(player->spinRemaining);
    playerNameLabel->setText(isAppUser() ? "YOU" : Text(player->playerName.orEmpty()).toUpper());
    // This is a reference to the shared field, so the cache created here on first use also serves
    // the views made later.
    auto& pictures = ProfilePicturesCache::gameRoomSharedInstance;
    if (!pictures)
        pictures = make<ProfilePicturesCache>(2, "Slot Match Player");
    ProfilePicturesCache::clear(profileImage);
    pictures->setOrLoad(profileImage, player->profileImageUrl);
    _visuallyUpdatingScore = false;
}

void MatchPlayerView::clearSignals()
{
    // Removes the listeners of both roles, without asking which of them this view has. The room is
    // checked step by step because it may already be partly gone.
    if (auto room = SlotRoomManager::instance; room && room->signals() && room->signals()->spinRequest())
        room->signals()->spinRequest()->remove(this, &MatchPlayerView::onSpinRequest);
    if (auto pm = SlotRoomMatchPm::instance) {
        pm->matchUpdate()->remove(this, &MatchPlayerView::updateOpponentData);
        pm->matchScoreVisuallyUpdating->remove(this, &MatchPlayerView::onScoreVisuallyUpdating);
    }
}

void MatchPlayerView::destroy()
{
    endCallbacks(this);
    DestroyUtils::destroyAll(arrayOf(scoreLabel, spinsLeftLabel, scoreDelta, std::exchange(_spinsIncrease, nullptr)));
}

void MatchPlayerView::onSpinRequest()
{
    auto match = matchOfRoom();
    // A respin doesn't use up a spin, so the displayed count stays.
    auto spin = SlotMachinePm::instance->roomState()->getCurrentSpinData();
    if (!match || (spin && spin->respinRequired))
        return;
    // Uses the model's count, which is correct even after a refused spin.
    double left = (_isReceivingBooster ? spinsLeftLabel->value() : match->getAppUser()->spinRemaining) - 1;
    // Normally 3 spins in the model show 2, and 0 show 0. While a booster prize is being added,
    // the label itself is the base and may go below 0: a label of 0 becomes -1, and a prize of 5
    // then brings it to the correct 4. Stopping at 0 would end at 5.
    spinsLeftLabel->setValue(_isReceivingBooster ? left : std::max(left, 0.));
    if (left == 5)
        MatchSoundPlayer::play(MatchSoundRole::FiveSpinsLeftToCompleteMatch);
}

void MatchPlayerView::onScoreVisuallyUpdating()
{
    lastKnownScore = matchOfRoom()->getAppUser()->score;
    updateScoreToLastKnown();
}

void MatchPlayerView::updateScoreToLastKnown()
{
    // Measured against the displayed score, so several gains during one animation merge into one.
    // With 100 displayed and 150 known, 50 is played; if 180 becomes known meanwhile, the next
    // animation plays 30.
    double delta = lastKnownScore - visualScore();
    if (delta <= 0 || _visuallyUpdatingScore)
        return;
    _visuallyUpdatingScore = true;
    scoreDelta->clearAndSetValue(0);

    auto steps = make<TaskSequence>();
    steps->appendClipPlay(winScoreIndicator, "#WinScore");
    steps->appendClipPlay(scoreLabelMC, "#Hide");
    // The label changes while it is hidden and comes back with the new score. The gain is fixed
    // when the sequence is built, so a later score doesn't alter it.
    steps->appendMethod({this, &MatchPlayerView::showGain}, {delta});
    steps->appendClipPlay(scoreDeltaMC, "#Show");
    steps->appendClipPlay(scoreDeltaMC, "#Hide");
    steps->appendClipPlay(scoreLabelMC, "#Show");
    steps->getCompleteSignal()->addOnce(this, &MatchPlayerView::onScoreAnimationEnded);
    steps->execute();
}

void MatchPlayerView::showGain(double delta)
{
    // Comes before the leader marks, because they are decided by the displayed score.
    scoreLabel->incrementValue(delta);
    updateLeaderIndicator(true);
    scoreDelta->tickup(delta, 0.5);
    if (isAppUser())
        MatchSoundPlayer::play(MatchSoundRole::AppUserWinsCoins);
}

void MatchPlayerView::onScoreAnimationEnded()
{
    // Cleared first, since updateScoreToLastKnown returns at once while it is set. In the room,
    // nothing more is played once the match is gone; views without listeners, as in the popup,
    // carry on.
    _visuallyUpdatingScore = false;
    // Another gain may have arrived during this animation, even in the popup at the end of the match.
    if (!_followsRoom || matchOfRoom())
        updateScoreToLastKnown();
}

void MatchPlayerView::updateOpponentData(Ref<MatchData> matchData)
{
    auto opponent = matchData->getOpponent();
    // Comparing with the last known score too keeps a repeated update silent while the animation
    // still runs: with 100 displayed and 150 known, another 150 isn't a new gain. indicateBooster
    // is called every time because it also records and shows the booster.
    bool hasBooster = indicateBooster(matchData), hasScored = opponent->score > std::max(visualScore(), lastKnownScore);
    if (hasScored) {
        lastKnownScore = opponent->score;
        updateScoreToLastKnown();
    }
    if (hasBooster || hasScored)
        MatchSoundPlayer::play(MatchSoundRole::OpponentWonSomething);
    showSpinsLeft(opponent->spinRemaining);
}

// Returns true if the opponent has won a booster that wasn't shown yet.
bool MatchPlayerView::indicateBooster(Ref<MatchData> matchData)
{
    if (!displayedMatchBoosters)
        displayedMatchBoosters = make<HashSet>();
    auto opponent = matchData->getOpponent();
    // The set is shared by all views, so a booster shown beside the reels isn't shown again in the
    // popup. For user 7 after 12 spins the key is "uid=7_&_spinsPlayed=12", which lets the same
    // player's next booster count as new.
    if (!opponent->wonBooster
        || !displayedMatchBoosters->addIfAbsent(
            "uid=" + Text::of(opponent->userId) + "_&_spinsPlayed=" + opponent->spinsPlayed))
        return false;
    boosterIndication->setVisible(true);
    ClipUtils::gotoAndPlay(boosterIndication, "#Win", {this, [this] {
                                                           boosterIndication->gotoAndStopIfExists("#Initial");
                                                           boosterIndication->setVisible(false);
                                                       }});
    return true;
}

void MatchPlayerView::showSpinsLeft(int spins)
{
    // Otherwise the remaining steps would be added to the new value.
    _spinsIncrease = DestroyUtils::destroy(_spinsIncrease);
    // A lower or equal count is set at once, and only an increase is counted up. If an increase
    // from 4 to 9 was stopped at 6 and the new count is 8, the new task adds 2.
    if (spins <= spinsLeftLabel->value())
        return spinsLeftLabel->setValue(spins);
    _spinsIncrease = getIncreaseSpinsLeftTask(toInt32(spins - spinsLeftLabel->value()));
    _spinsIncrease->execute();
}

Ref<TaskSequence> MatchPlayerView::getIncreaseSpinsLeftTask(int deltaSpins)
{
    constexpr int kMostSteps = 30;
    auto steps = make<TaskSequence>();
    for (int left = deltaSpins; left > 0;) {
        // Each round appends two tasks, so half their number is the steps so far. The first 30
        // steps add one spin each and the next one adds the rest: 35 spins take 30 single steps
        // and one of 5. For 0 or less, the sequence stays empty.
        int step = steps->numTasks() / 2 < kMostSteps ? 1 : left;
        steps->appendMethod({this, [this, step] { spinsLeftLabel->incrementValue(step); }});
        steps->appendClipPlay(spinsLeftLabelMC, "#OnIncrease", false);
        left -= step;
    }
    return steps;
}

Ref<DisplayObject> MatchPlayerView::getBoosterParticlesTarget()
{
    return _boosterParticlesTarget ? _boosterParticlesTarget : Ref<DisplayObject>(_view);
}

void MatchPlayerView::updateLeaderIndicator(bool animate)
{
    // Has to be asked before the tasks below run, as they change the mark. The sound is thus
    // played only when the lead is gained, not at each score while leading.
    if (isAppUser() && isLeading() && _leaderIndicator->isHidden())
        MatchSoundPlayer::play(MatchSoundRole::AppUserBecomesLeader);
    _leaderIndicator->getVisibilityTask(isLeading(), animate)->execute();
    // A gain on one side can take the lead from the other, so both marks are updated together.
    _opponent->_leaderIndicator->getVisibilityTask(_opponent->isLeading(), animate)->execute();
}

bool MatchPlayerView::isLeading() const
{
    if (_result)
        return isAppUser() ? _result->isAppUserWin() : _result->isOpponentWin();
    // The lead must be strict and above zero: at 0 to 0 or 120 to 120, nobody has the mark.
    return visualScore() > std::max(_opponent->visualScore(), 0.);
}

void MatchPlayerView::showWinner(Ref<MatchUserResult> result)
{
    // Both views need the result before the update, which evaluates the two of them.
    _result = _opponent->_result = result;
    updateLeaderIndicator(true);
}

// ---- The pair ----

std::pair<Ref<MatchPlayerView>, Ref<MatchPlayerView>> MatchPlayersView::createPair(
    Ref<RaraClip> clip, Ref<MatchData> matchData, bool installListeners)
{
    auto own = make<MatchPlayerView>(MatchPlayerRole::AppUser),
         other = make<MatchPlayerView>(MatchPlayerRole::Opponent);
    own->setOpponent(other);
    other->setOpponent(own);
    own->setView(clip->fishRaraClip("player0"), true);
    own->initialize(matchData, installListeners);
    other->setView(clip->fishRaraClip("player1"), true);
    other->initialize(matchData, installListeners);
    return {own, other};
}

void MatchPlayersView::init()
{
    // This container is kept from match to match, while initialize replaces the clip inside it.
    // init must therefore run first.
    _mainView = GuiUtils::empty();
    _mainView->setName("_SlotMatchPlayersView");
    _mainView->setVisible(false);
}

void MatchPlayersView::initialize(Ref<MatchData> matchData, bool installListeners)
{
    // Besides removing the previous match's panels, this sets _view to null, on which the choice
    // of the clip below depends.
    destroy();
    constexpr auto kLinkage = "com.orvanta.matches.MatchPlayersView";
    // The portrait clip is optional. Without it, the common clip is used in this orientation too.
    if (StageHelper::deviceOrientation() == StageOrientation::Portrait)
        _view = GuiUtils::createClipIfExists(Text(kLinkage) + "Portrait");
    if (!_view)
        _view = GuiUtils::createClipIfExists(kLinkage);
    if (!_view)
        return logger.error(
            "The match is played without its panels: no package has com.orvanta.matches.MatchPlayersView");
    _mainView->setVisible(true);
    _mainView->addChild(_view);
    _bounds = fishHidden(_view, "_matchPlayersBounds");
    std::tie(_player0, _player1) = createPair(_view, matchData, installListeners);

    // A room that is entered during a match has no layout yet.
    if (RoomLayoutManager::instance->slotSideDummyLayoutComponent())
        place();
    else
        SlotRoomSignals::instance->roomLayoutEnded()->addOnce(this, &MatchPlayersView::place);
}

void MatchPlayersView::place()
{
    auto side = RoomLayoutManager::instance->slotSideDummyLayoutComponent();
    if (!side)
        return;
    side->mainSprite->setVisible(true);
    side->mainSprite->addChild(_mainView);
    RoomLayoutManager::instance->onSidePanelChanged();
    side->invokePostLayout({this, &MatchPlayersView::fit});
    // The size is fitted again after each later layout, since the space beside the reels can
    // change.
    SlotRoomSignals::instance->roomLayoutEnded()->add(this, &MatchPlayersView::fit);
}

void MatchPlayersView::fit()
{
    auto side = RoomLayoutManager::instance->slotSideDummyLayoutComponent();
    Rectangle size = viewBounds();
    // The tighter dimension decides, and the parent's own scale is divided out. A view of 400 x
    // 600 in a space of 200 x 600 gives 0.5, and under a parent scaled by 0.8 it is set to 0.625.
    double scale = std::min(side->maxWidth / size.width, side->maxHeight / size.height) / side->mainSprite->scaleX();
    // An empty view or a parent scale of 0 can lead to infinity or NaN. The previous scale is kept
    // then.
    if (!std::isfinite(scale))
        return;
    _mainView->setScaleX(scale);
    _mainView->setScaleY(scale);
    auto docking = side->layoutConfiguration();
    // Moves the view's middle to the container's origin. With y -20, height 600 and scale 0.5, the
    // middle lies at 280 and Y becomes -140.
    if (docking && docking->anchorEdge() == AnchorEdge::MIDDLE_LEFT)
        _mainView->setY(-(size.y + size.height / 2) * scale);
}

void MatchPlayersView::giveSideBack()
{
    if (auto side = RoomLayoutManager::instance->slotSideDummyLayoutComponent())
        side->mainSprite->setVisible(false);
    RoomLayoutManager::instance->onSidePanelChanged();
}

// With a marker in the clip, parts that reach beyond it don't influence the scale.
Rectangle MatchPlayersView::viewBounds() const { return _bounds ? GuiUtils::bounds(_bounds) : _view->getBounds(); }

void MatchPlayersView::clearSignals()
{
    for (auto& player : {_player0, _player1})
        if (player)
            player->clearSignals();
}

void MatchPlayersView::destroy()
{
    endCallbacks(this);
    // Only the match's clip is removed; _mainView stays in its place for the next match.
    GuiUtils::removeFromParent(std::exchange(_view, nullptr));
    _player0 = DestroyUtils::destroy(_player0);
    _player1 = DestroyUtils::destroy(_player1);
}
