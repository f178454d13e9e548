/*
 * Draws a race in a slot room and moves it from one state of its game to the next. A new state
 * arrives as a CashRaceSpinTask in the view's queue. The task has appendUpdate() collect the
 * steps: a pause while won stars fly, then showGame(), then the result popup if the race has
 * ended. showGame() hands the game through refresh() to CashRaceStandings, which assigns groups to
 * rows. Likes come with the game or through processLike(), and both ways end in showLikes(). The
 * decorator marks symbols on the reels, and launchStars() later looks for these marks.
 */
#include "ui/cashRace/CashRaceView.h"

#include "GameClock.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/tasks/TaskExecutionQueue.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/HashSet2.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/cashRace/CashRaceData.h"
#include "data/featurebar/FeatureBar.h"
#include "data/slot/SymbolId.h"
#include "platform/display/Touch.h"
#include "platform/tween/Tween.h"
#include "pm/KeyedCollection.h"
#include "pm/LikesSentInterval.h"
#include "pm/UserPm.h"
#include "pm/cashRace/CashRacePm.h"
#include "pm/cashRace/SlotRoomCashRacePm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "ui/cashRace/CashRaceGameEndPopup.h"
#include "ui/featurebar/FeatureBarEntry2.h"
#include "ui/featurebar/FeatureSign.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/ReelsClickableLayer.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"

static constexpr const char* kStar = "com.orvanta.cashRace.Star";
// The star's tween, its removal and the delay before the new game is shown all take their length
// from this value, so change them together.
constexpr int kFlightMs = 500;
constexpr double kOvertakingSeconds = 0.4;

static bool hasEnded(const CashRaceGameData& game) { return game.gameStatus == CashRaceGameStatus::Ended; }
static int scoreOf(const CashRaceGroupData& group) { return group.missionData ? group.missionData->score : 0; }

static double progressOf(const CashRaceGroupData& group)
{
    // Without a mission or with a target of 0 there is no progress, which also avoids a division
    // by zero. The cast keeps the fraction: 30 of 120 points give 0.25. The result isn't capped,
    // so 150 of 120 points give 1.25.
    auto mission = group.gameData ? group.gameData->mission : nullptr;
    return mission && mission->targetScore > 0 ? double(scoreOf(group)) / mission->targetScore : 0;
}

// The condition accepts any player, so this is the first one in the list's own order; nothing is
// compared here. Callers have to expect null for a group without players.
static Ref<CashRacePlayerData> leaderOf(const CashRaceGroupData& group)
{
    return firstIn(group.players, [](auto&) { return true; });
}

// Returns null if the package isn't loaded or has no star.
static Ref<RaraClip> createStar(const CashRaceDefinition& race)
{
    auto pak = race.roomPakUrl ? RaraPakLibrary::getLibrary(race.roomPakUrl) : nullptr;
    return pak && pak->containsLinkageItem(kStar) ? pak->createRaraClipInstance(kStar) : nullptr;
}

// ---- The standings ----

CashRaceStandings::CashRaceStandings(Ref<RaraClip> clip, Ref<CashRaceDefinition> definition)
    : _definition(definition), _rows(clip->fishClipsByIndex("row")), _groups(size_t(_rows->size()), -1)
{
    bind(clip);
    for (int row = 0; row < _rows->size(); ++row) {
        // Remembers the places as the art lays them out, because showGame() moves the rows
        // themselves later on.
        _heights.push_back(_rows[row]->y());
        // The handler knows the row, not the group. Rows change their groups, so like() looks up
        // the current one at the time of the click.
        onClick(_rows[row]->name() + ".likeButton", {this, &CashRaceStandings::like, row});
    }
}

void CashRaceStandings::showGame(Ref<CashRaceGameData> game)
{
    _game = game;
    auto shown =
        game ? game->getGroupsSortedByViewRank()->slice(0, _rows->size()) : make<List<Ref<CashRaceGroupData>>>();
    // With 5 rows and the player's group in ninth place, the first four groups stay and the
    // player's own one takes the last row instead of the fifth group.
    if (auto own = game ? game->getAppUserGroup() : nullptr; own && !shown->isEmpty() && !shown->contains(own))
        shown[shown->size() - 1] = own;
    // Rows whose group is no longer shown are freed before any row is assigned. As there are never
    // more shown groups than rows, each new group then finds a row with -1 in the loop below.
    for (int row = 0; row < _rows->size(); ++row)
        if (!firstWith(shown, &CashRaceGroupData::index, _groups[size_t(row)])) {
            _groups[size_t(row)] = -1;
            _rows[row]->setVisible(false);
        }
    // A group keeps its row while it is shown, and only the row's height changes. If group 7 is in
    // row 0 and falls from first to second place, row 0 slides to the second height. A new group
    // gets its place at once, since its row has no earlier position worth showing.
    for (int place = 0; place < shown->size(); ++place) {
        auto at = std::ranges::find(_groups, shown[place]->index);
        bool isNew = at == _groups.end();
        if (isNew)
            *(at = std::ranges::find(_groups, -1)) = shown[place]->index;
        int row = int(at - _groups.begin());
        double y = _heights[size_t(place)];
        if (isNew)
            _rows[row]->setY(y);
        else if (_rows[row]->y() != y)
            Tween::to(_rows[row], kOvertakingSeconds, {{"y", y}});
        showGroup(row, *shown[place]);
    }
}

void CashRaceStandings::showGroup(int row, const CashRaceGroupData& group)
{
    Text in = _rows[row]->name() + ".";
    auto leader = leaderOf(group);
    auto band = _definition ? _definition->getPrizeDefinitionForRank(group.rank) : nullptr;
    // After the end, the prize is the one in the leader's data. Before that, it is a forecast from
    // the current pool: a factor of 0.5 and a pool of 2000 give 1000. Without a leader or a
    // matching prize definition it is 0, and the label stays empty.
    double prize = hasEnded(*_game) ? leader ? leader->prize : 0 : band ? band->prizePoolFactor * _game->prizePool : 0;
    auto room = SlotRoomCashRacePm::instance;
    _rows[row]->setVisible(true);
    write(in + "rankLabel", group.rank);
    write(in + "nameLabel", group.getGroupName());
    write(in + "scoreLabel", scoreOf(group));
    fill(in + "progressBar", progressOf(group));
    write(in + "prizeLabel", prize > 0 ? Value(prize) : "");
    // Without a room model there is no setting to ask, and the player's own group is marked.
    show(in + "own", group.isAppUserGroup() && (!room || room->useColorInView));
    show(in + "likeButton", leader && !group.isAppUserGroup());
    enable(in + "likeButton", leader && LikesSentInterval::isLikeSendingPossible(leader->userId));
}

void CashRaceStandings::like(int row)
{
    auto group = _game ? _game->getGroup(_groups[size_t(row)]) : nullptr;
    auto leader = group ? leaderOf(*group) : nullptr;
    if (!leader)
        return;
    // Disabled before the call, so that a second click can't send the like again. The next
    // showGroup() for this row decides anew whether the button is enabled.
    enable(_rows[row]->name() + ".likeButton", false);
    // Only a leader who has won something gets the like for a win. In an ended race without a
    // prize, the plain like is sent as during the race.
    if (hasEnded(*_game) && leader->prize > 0)
        CashRacePm::instance->likePlayerWin(_game->gameId, leader->userId);
    else
        CashRacePm::instance->sendLike(_game->gameId, leader->userId);
}

// ---- The view ----

CashRaceView::CashRaceView(
    Ref<CashRaceDefinition> definition, Ref<RaraClip> holder, Ref<CashRaceGameData> game, bool onlyShows)
    : _definition(definition), _holder(holder), _onlyShows(onlyShows),
      _updateQueue(make<TaskExecutionQueue>(definition->getViewId(), 1)), _game(game), _shownLikes(make<HashSet2>())
{
    if (auto room = SlotRoomCashRacePm::instance; room && !game)
        _game = room->getGameDataByDefinition(definition->gameDefinitionId);
    // A race with lazy loading has no clip until initOnPakLoaded() is called from outside, which
    // is why refresh() and launchStars() check view() first.
    if (!definition->roomPakLazyLoading)
        initOnPakLoaded();
}

double CashRaceView::gameDefinitionId() const { return _definition->gameDefinitionId; }

void CashRaceView::initOnPakLoaded()
{
    Text pak = _definition->roomPakUrl;
    // Makes repeated or early calls harmless: the clip is created once, by the first call that
    // finds the package loaded.
    if (view() || !pak || !RaraPakLibrary::containsLibrary(pak))
        return;
    auto clip = createClip(pak, "com.orvanta.cashRace.RoomView");
    if (auto panel = clip->fishRaraClip("panel")) {
        _standings = make<CashRaceStandings>(panel, _definition);
        panel->setVisible(false);
    }
    bind(clip);
    if (!_onlyShows)
        onClick("button", {this, [this] { show("panel", _standings && !_standings->view()->visible()); }});
    // The panel with the standings covers the reels.
    StageHelper::stage()->addEventListener("touch", {this, &CashRaceView::onStageTouch});
    if (auto room = SlotRoomSignals::instance; room && room->spinRequest())
        room->spinRequest()->add(this, [this] { show("panel", false); });
    // A holder takes the clip in place of its old content. In that case no feature bar entry is
    // made, and _sign stays null.
    if (_holder)
        return GuiUtils::removeAllAndSet(_holder, clip);
    auto corner = _definition->roomFeatureBarLocation;
    _sign = make<FeatureSign>(make<FeatureBarEntry2>(corner ? corner : FeatureBarLocation::TOP_LEFT,
        ApplicationGameViewContext::Room, _definition->roomFeatureBarPriority, clip, _definition->getViewId()));
}

void CashRaceView::onStageTouch(Ref<TouchEvent> event)
{
    auto panel = part("panel");
    if (!panel || !panel->visible())
        return;
    // Only the beginning of a touch counts, so a drag that started in the view doesn't close the
    // panel when it leaves it. The panel and the button belong to the view and handle their own
    // touches.
    for (auto touch : event->touches)
        if (touch->phase() == TouchPhase::Began && !touch->isTouching(view())) {
            // This touch is used up by closing the panel and shouldn't also act on the reels
            // beneath it.
            ReelsClickableLayer::ignoreTouch(touch);
            panel->setVisible(false);
        }
}

void CashRaceView::destroy()
{
    _updateQueue->destroy();
    _sign = DestroyUtils::destroy(_sign);
    _standings = DestroyUtils::destroy(_standings);
    ClipView::destroy();
}

void CashRaceView::refresh()
{
    if (!view())
        return;
    // A game in which the player has no group is treated much like no game: the view waits, and
    // the standings get null. Just the prize pool is still written. As own can't be set without a
    // game, the code below may use _game wherever own is set.
    auto own = _game ? _game->getAppUserGroup() : nullptr;
    show("waiting", !own);
    write("ownRankLabel", own ? GuiUtils::getOrdinalString(own->rank) : "");
    fill("ownBar", own ? progressOf(*own) : 0);
    write("prizePoolLabel", _game ? _game->prizePool : 0);
    countDownTo(own && !hasEnded(*_game) ? _game->endTime : 0);
    if (_standings)
        _standings->showGame(own ? _game : nullptr);
    // Polling may have stopped after a failure, but the view needs to know when the race has ended.
    if (auto room = SlotRoomCashRacePm::instance; room && own && _game->endTime <= GameClock::instance->nowTime())
        room->scheduleNextDataPolling();
}

void CashRaceView::showGame(Ref<CashRaceGameData> game)
{
    // The ids of shown likes belong to one game. A newer state of the same game keeps them, so its
    // likes aren't announced again, while another game or none starts with an empty set.
    if (!game || !_game || game->gameId != _game->gameId)
        _shownLikes->clear();
    _game = game;
    refresh();
    if (game)
        showLikes(*game, game->likes, *_shownLikes);
}

void CashRaceView::appendUpdate(Ref<TaskSequence> steps, Ref<CashRaceGameData> game, bool sourceIsSpin)
{
    // The stars start right here, while the steps are still being collected, and the delay holds
    // back the new scores until they have flown. Polls launch no stars, and neither does a game
    // object that the view already shows.
    if (game && sourceIsSpin && game != _game && launchStars(*game))
        steps->appendFrameDelay(kFlightMs);
    steps->appendMethod({this, &CashRaceView::showGame}, {game});
    if (!game || !hasEnded(*game))
        return;
    // The exchange stores the new id and returns the previous one, so repeated updates of the same
    // ended game add the popup once. For game 42, the first update finds NaN, which differs from
    // every number, and the second finds 42.
    if (std::exchange(_endedGameId, game->gameId) != game->gameId) {
        SlotRoomCashRacePm::instance->pollGameForLikes(game);
        steps->appendTask(CashRaceGameEndPopup::createTask(game));
    } else if (sourceIsSpin) {
        // The server doesn't know yet that the player has seen the result.
        CashRaceGameEndPopup::acknowledge(game->gameId);
    }
}

bool CashRaceView::launchStars(const CashRaceGameData& game)
{
    auto own = game.getAppUserGroup();
    auto mission = own ? as<CashRaceGroupStarsMissionData>(own->missionData) : nullptr;
    if (!mission || !view() || !view()->stage())
        return false;
    auto reels = SlotRoomManager::instance->slotReelsManager()->getSlotReelView();
    bool anyFlies = false;
    for (auto& won : presentIn(mission->appUserStars)) {
        auto symbol = reels->getReelSymbol(won->reel, won->row);
        // The mark is the star that CashRaceReelSymbolDecorator has put on the symbol under this
        // name. A symbol without it launches nothing, and if no star flies at all, appendUpdate()
        // adds no delay.
        auto mark = symbol ? ContainerUtils::fishClip(symbol, _definition->getViewId()) : nullptr;
        auto star = mark ? createStar(*_definition) : nullptr;
        if (!star)
            continue;
        GuiUtils::addChildAtLocation(view(), star, GuiUtils::convertPoint(mark, view()));
        // The star is now a child of the view's clip, so 0, 0 is the origin of that clip and not
        // of the stage.
        Tween::to(star, kFlightMs / 1000., {{"x", 0}, {"y", 0}});
        invokeLaterInRoom(GuiUtils::removeFromParentFunction(star), kFlightMs);
        anyFlies = true;
    }
    return anyFlies;
}

void CashRaceView::processLike(Ref<CashRaceWinnerLikes> winnerLikes)
{
    // These likes bring their own set of processed ids. They can belong to a game that the view no
    // longer shows, so _shownLikes isn't used for them.
    showLikes(*winnerLikes->gameData, winnerLikes->likes, *winnerLikes->processedLikes);
}

void CashRaceView::showLikes(const CashRaceGameData& game, Ref<List<Ref<CashRaceLike>>> likes, HashSet2& shown)
{
    Ref<CashRacePlayerData> fan;
    for (auto& like : presentIn(likes)) {
        if (like->targetUserId != UserPm::instance->user->id || shown.contains(like->likeId()))
            continue;
        // Remembered even if the sender isn't found or the clip has no "likeNews", so such a like
        // isn't tried again. Of several new likes, only the last sender found is announced: three
        // at once give one message.
        shown.add(like->likeId());
        for (auto& group : presentIn(game.groups))
            if (auto player = firstWith(group->players, &CashRacePlayerData::userId, like->sourceUserId))
                fan = player;
    }
    auto news = part("likeNews");
    if (!fan || !news)
        return;
    news->gotoAndPlayIfExists("#Show");
    write("likeNews.nameLabel", fan->firstName);
}

// ---- Updates ----

CashRaceSpinTask::CashRaceSpinTask(Ref<CashRaceView> view, Ref<CashRaceGameData> game, bool sourceIsSpin)
    : _view(std::move(view)), _game(std::move(game)), _sourceIsSpin(sourceIsSpin)
{
}

void CashRaceSpinTask::executeImpl(Ref<ExecutionContext>)
{
    auto steps = make<TaskSequence>();
    // The view's queue and CashRaceSpinResultTask both wait for this task, so neither a failing
    // step nor an error in appendUpdate() may keep it from completing. Steps appended before such
    // an error are still executed.
    steps->setSkipsFailures(true);
    turn([&] { _view->appendUpdate(steps, _game, _sourceIsSpin); });
    steps->getCompleteSignal()->addOnce(this, &CashRaceSpinTask::dispatchComplete);
    steps->execute();
}

// ---- On the reels ----

Text CashRaceReelSymbolDecorator::id() { return _definition->getViewId(); }

void CashRaceReelSymbolDecorator::decorate(Ref<ReelSymbol> reelSymbol, int, Ref<ResultStrip>)
{
    // The spins of a match or tournament don't count for the race.
    if (ContestHelper::isContestActive())
        return;
    auto room = SlotRoomCashRacePm::instance;
    auto game = room ? room->getGameDataByDefinition(_definition->gameDefinitionId) : nullptr;
    // Only the symbol that the current mission names is marked. Without a game or a mission, the
    // reels stay as they are.
    if (!game || !game->mission || game->mission->symbolName != reelSymbol->symbolId->payTableIdentifier)
        return;
    if (auto star = createStar(*_definition)) {
        // In the upper right corner of the cell.
        auto cell = reelSymbol->definition();
        // In a cell of 200 by 150, the star is placed at 164, 27.
        GuiUtils::setLocation(star, {cell->symbolWidth * 0.82, cell->symbolHeight * 0.18});
        // launchStars() finds the star by this name, so the two have to stay the same.
        star->setName(id());
        reelSymbol->addChild(star);
    }
}
