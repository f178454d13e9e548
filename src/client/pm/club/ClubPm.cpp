/*
 * Holds the group of clubs from the login and keeps three views of it in step: the ranking, an
 * index by id and the player's own club. Changes to single clubs pass through updateClub(), which
 * drops outdated data, updates all three and then tells the listeners. While the forum is on the
 * screen, the player's club is polled, and the answers take the same path. init() must run before
 * the login's answer arrives, because that answer supplies the group.
 */
#include "pm/club/ClubPm.h"

#include "Brand.h"
#include "GameSignals.h"
#include "common/ApplicationRestartSignal.h"
#include "common/tasks/NoOpTask.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/buddy/BuddyTeam.h"
#include "data/club/Club.h"
#include "platform/log/Log.h"
#include "pm/KeyedCollection.h"
#include "pm/club/ClubNotificationsPm.h"
#include "rpc/CrossedAnswers.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/RaraClipSharedSignal.h"
#include "ui/club/ClubViews.h"
#include "ui/polling/DataPollingService.h"

using Clubs = List<Ref<Club>>;

static constinit Log logger(ClubPm::record);

void ClubPm::init()
{
    logger.info("ClubPm init {0}", Object::toString());
    ApplicationRestartSignal::signal()->addOnce(&ClubPm::reset);
    // Only the first answer after init() sets the group. Later logins don't replace it.
    GameSignals::instance->applicationLoginResponseArrived->addOnce(this, &ClubPm::onApplicationLoginResponse);
    ViewInitRequestCommand::register_("ClubButton", &ClubPm::onInitButtonRequest);
    ViewInitRequestCommand::register_("ClubGroupView", &ClubGroupView::onInitRequest);
    SharedMap::registerInvoke("Clubs.createLevelUpUnlockTask",
        {this, [this](Ref<Array> arguments) { return getLevelUpUnlockTask(arguments->valueAt(0).toInt()); }});
    for (auto* name : {"Clubs.getClubGroupByProgramName", "Clubs.getFirstClubGroup"})
        SharedMap::registerInvoke(name, {this, [this] { return _group; }});
    SharedMap::registerInvoke("Clubs.ClubGroupPopup.Show", [] { ClubGroupPopup::showIfPossible(); });
    RaraClipSharedSignal::getSignal("ClubView.viewChanged")->add(this, &ClubPm::onViewChanged);
    instance = this;
}

void ClubPm::reset()
{
    ViewInitRequestCommand::unRegister("ClubButton", &ClubPm::onInitButtonRequest);
    ViewInitRequestCommand::unRegister("ClubGroupView", &ClubGroupView::onInitRequest);
}

void ClubPm::onInitButtonRequest(Ref<RaraClip> clip) { make<ClubButton>(clip); }

// ---- The group ----

void ClubPm::onApplicationLoginResponse(Ref<ApplicationLoginResponse> response)
{
    auto groups = listOf<ClubGroup>(response->clubGroups());
    // Anything but exactly one group counts as none.
    _group = groups->size() == 1 ? groups->first() : nullptr;
    indexClubs();
    lastGiftAskingTime = response->lastGiftAskingTime();
}

void ClubPm::updateClubGroup(Ref<ClubGroup> group)
{
    _group = group;
    // The index is rebuilt before the signal, so that listeners who call getClub() get clubs of
    // the new group.
    indexClubs();
    _groupUpdated->dispatch(group);
}

bool ClubPm::clansV2() const { return Brand::Mirtaz->isActive() && BuddyTeam::team && BuddyTeam::team->isClansV2(); }

Ref<ITask> ClubPm::getLevelUpUnlockTask(int newLevelNumber) const
{
    // The level must match exactly, so a player who is already above it gets the task that does
    // nothing.
    if (_group && _group->unlockLevelNumber == newLevelNumber && _group->unlockPopupPakUrl)
        return make<ClubUnlockPopup>(_group);
    return make<NoOpTask>();
}

// ---- Its clubs ----

Ref<Clubs> ClubPm::clubs() const { return _group && _group->clubs ? _group->clubs : make<Clubs>(); }

void ClubPm::indexClubs()
{
    _clubsById->clear();
    for (auto& club : presentIn(clubs()))
        _clubsById->set(club->id, club);
    // The player's club can be found by its id even if the ranking doesn't contain it. It is set
    // last, so it wins over an entry of the ranking with the same id.
    if (auto own = getAppPlayerClub())
        _clubsById->set(own->id, own);
}

void ClubPm::initClubs(Ref<Clubs> newClubs, bool hasMoreBefore, bool hasMoreAfter)
{
    if (!_group)
        return;
    // The group keeps this very list, not a copy, and placeInRanking() later changes it in place.
    _group->clubs = newClubs ? newClubs : make<Clubs>();
    // Must come before indexClubs(), which reads the player's club from the group.
    _group->syncAppPlayerClub();
    hasMoreClubsBefore = hasMoreBefore;
    hasMoreClubsAfter = hasMoreAfter;
    indexClubs();
    for (auto& club : presentIn(newClubs))
        _clubUpdated->dispatch(club);
}

void ClubPm::updateClubs(Ref<Clubs> newClubs, bool hasMoreBefore, bool hasMoreAfter)
{
    hasMoreClubsBefore = hasMoreBefore;
    hasMoreClubsAfter = hasMoreAfter;
    // Clubs that aren't in the new list stay known, unlike in initClubs().
    for (auto& club : presentIn(newClubs))
        updateClub(club);
}

void ClubPm::updateClub(Ref<Club> club, bool clearDataPoll)
{
    if (!club || !_group)
        return;
    // Polling stops even if the club turns out to be outdated below.
    if (clearDataPoll)
        clearDataPolling();
    // Answers can overtake each other. Data from an earlier call than the known data are dropped,
    // and no signal is sent.
    if (auto known = _clubsById->get(club->id); known && isFromEarlierCall(*club, *known))
        return;
    placeInRanking(club);
    _clubsById->set(club->id, club);
    // This comes before the signal, so that no view shows the player in the wrong club.
    bool isOwn = club->isAppPlayerInClub();
    // Say the player's club is 3. If 3 arrives without the player, the player has no club now. If
    // 8 arrives with the player, it becomes the player's club. If 8 arrives without the player,
    // nothing changes.
    if (auto own = _group->appPlayerClub; isOwn || (own && own->id == club->id))
        _group->appPlayerClub = isOwn ? club : nullptr;
    _clubUpdated->dispatch(club);
    // A player is in one club at most, so the player is removed from the others in the ranking.
    // Each club that changes gets its own signal.
    if (isOwn)
        for (auto& other : presentIn(_group->clubs))
            if (other != club && other->removeAppPlayerIfExist())
                _clubUpdated->dispatch(other);
}

void ClubPm::placeInRanking(Ref<Club> club)
{
    // clubs() returns a new list if the group has none. It must be stored in the group, or the
    // insertion would be lost.
    auto ranking = _group->clubs = clubs();
    if (auto known = firstWith(ranking, &Club::id, club->id)) {
        // A rank of 0 or less means that the data contain no rank, so the known one is kept.
        if (club->rank <= 0)
            club->rank = known->rank;
        ranking[ranking->indexOf(known)] = club;
        return;
    }
    // Inserts before the first club with a greater rank. With the ranks 1, 2 and 4, a club of rank
    // 3 gets index 2. After equal ranks it comes last, and without a greater rank it goes to the
    // end.
    auto behind = firstIn(ranking, [&](auto& other) { return other.rank > club->rank; });
    ranking->insert(behind ? ranking->indexOf(behind) : ranking->size(), club);
}

void ClubPm::updateClubListValidFor(bool allClubsMode, bool mostFitClubsMode)
{
    _validForAllClubs = allClubsMode;
    _validForMostFitClubs = mostFitClubsMode;
}

// ---- The player's club ----

Ref<Club> ClubPm::getAppPlayerClub() const { return _group ? _group->getAppPlayerClub() : nullptr; }

static Ref<ClubPlayer> memberOf(const Ref<Club>& club, double userId)
{
    return club ? club->getPlayerById(userId) : nullptr;
}

// Searches only the player's own club, so the result is null for members of other clubs.
Text ClubPm::getPlayerImageUrl(double userId) const
{
    auto member = memberOf(getAppPlayerClub(), userId);
    return member ? member->imageUrl : nullptr;
}

Text ClubPm::getPlayerFirstName(double userId) const
{
    auto member = memberOf(getAppPlayerClub(), userId);
    return member ? member->firstName : nullptr;
}

bool ClubPm::isMirtazAppUserClubGoalsReadyToClaim() const
{
    auto club = getAppPlayerClub();
    if (!club)
        return false;
    if (firstIn(club->levels, [](auto& level) { return level.levelStatus == ClubLevelStatus::CompletedNotClaimed; }))
        return true;
    // The latest notification can be newer than the club's data.
    auto news = ClubNotificationsPm::instance ? ClubNotificationsPm::instance->latestProgressNotification() : nullptr;
    if (!news || news->clubId != club->id)
        return false;
    // The comparison subtracts 1 while the level is unfinished. Level 4 with progress 0.5 means
    // that 3 was completed last, and level 4 with progress 1 means 4 itself.
    auto completed = club->getLevelByNumber(news->notificationLevelNumber - (news->notificationLevelProgress < 1));
    // If the club's data still show this level as unfinished, the notification is ahead of them
    // and the prize is waiting. Any other status gives false, for example if it was claimed
    // already.
    return completed
        && (completed->levelStatus == ClubLevelStatus::NotStarted || completed->levelStatus == ClubLevelStatus::Active);
}

void ClubPm::onViewChanged(Ref<RaraClip> clip)
{
    clip->getClientProperty("view").to<Text>() == "forum" ? scheduleClubDataPolling() : clearDataPolling();
}

void ClubPm::scheduleClubDataPolling()
{
    if (!getAppPlayerClub())
        return;
    // Removes an earlier registration first, so that repeated calls don't add up.
    clearDataPolling();
    DataPollingService::instance->scheduleDataPolling(DataPollingSchedulerId::Scheduler_6_Seconds, this);
    DataPollingService::instance->responseArrivedSignal()->add(this, &ClubPm::onPollingResponse);
}

void ClubPm::clearDataPolling()
{
    auto service = DataPollingService::instance;
    if (!service)
        return;
    service->removeDataPollingScheduler(DataPollingSchedulerId::Scheduler_6_Seconds, this);
    service->responseArrivedSignal()->remove(this, &ClubPm::onPollingResponse);
}

Ref<BaseOrvixRPCObject> ClubPm::createDataPollingRequest()
{
    // The club is looked up at each request, so polling follows the player into another club.
    auto club = getAppPlayerClub();
    return club ? make<ClubDataRequest>(club->id) : nullptr;
}

void ClubPm::onPollingResponse(Ref<BaseOrvixRPCObject> response)
{
    // Other pollers' answers arrive here too and are ignored.
    if (auto answer = as<ClubDataResponse>(response))
        updateClub(answer->club);
}
