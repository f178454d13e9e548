#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class ApplicationLoginResponse;
class Club;
class ClubGroup;
class ITask;
class RaraClip;

// The player's club, and the group of clubs with which it competes. A club is a team of players. The group comes with
// the first login of this run. If there is none, there are no clubs, and nothing can be changed. The functions return
// null if they find nothing.
class ClubPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    static inline Ref<ClubPm> instance;
    // The number of clubs on one page of the ranking, and in the list of clubs that suit the player best.
    static inline int CLUBS_PAGINATION_COUNT = 100, MOST_FIT_CLUBS_COUNT = 10;

    // Registers the buttons and views of clubs, so that the artwork can contain them. Called at every start of the
    // application.
    void init();
    static void reset();
    static void onInitButtonRequest(Ref<RaraClip> clip);

    // ---- The group. The first two functions return the only group, whatever their parameter is ----
    Ref<ClubGroup> getClubGroup(Value /*clubGroupId*/ = nullptr) const { return _group; }
    Ref<ClubGroup> getClubGroupByProgramName(Text) const { return _group; }
    void updateClubGroup(Ref<ClubGroup> group);
    PROPERTY Ref<Signal<Ref<ClubGroup>>> groupUpdated() const { return _groupUpdated; }
    PROPERTY bool clansV2() const;
    // Returns the popup that introduces clubs if they open at this level, and otherwise a task that does nothing.
    Ref<ITask> getLevelUpUnlockTask(int newLevelNumber) const;

    // ---- The clubs in the group ----
    PROPERTY Ref<List<Ref<Club>>> clubs() const;
    Ref<Club> getClub(double clubId) const { return _clubsById->get(clubId); }
    // Replaces all known clubs.
    void initClubs(Ref<List<Ref<Club>>> newClubs, bool hasMoreBefore, bool hasMoreAfter);
    void updateClubs(Ref<List<Ref<Club>>> newClubs, bool hasMoreBefore, bool hasMoreAfter);
    // Replaces the club with the same id or, if there is none, inserts it at its rank.
    void updateClub(Ref<Club> club, bool clearDataPoll = false);
    PROPERTY Ref<Signal<Ref<Club>>> clubUpdated() const { return _clubUpdated; }

    bool hasMoreClubsBefore = false, hasMoreClubsAfter = false;
    void updateClubListValidFor(bool allClubsMode, bool mostFitClubsMode);
    PROPERTY bool validClubListForAllClubsMode() const { return _validForAllClubs; }
    PROPERTY bool validClubListForMostFitClubsMode() const { return _validForMostFitClubs; }

    // ---- The player's club ----
    Ref<Club> getAppPlayerClub() const;
    Text getPlayerImageUrl(double userId) const;
    Text getPlayerFirstName(double userId) const;
    bool isMirtazAppUserClubGoalsReadyToClaim() const;
    PROPERTY Ref<Signal<>> mirtazAppUserClubGoalsChanged() const { return _goalsChanged; }
    // Dispatched when the player has claimed a gift in the club's forum.
    PROPERTY Ref<Signal<>> giftClaimedSucceedSignal() const { return _giftClaimed; }
    double lastGiftAskingTime = 0;
    bool tutorialFlow = false;

    // Starts to poll the player's club. This is done while the screen shows the club's forum.
    void scheduleClubDataPolling();
    void clearDataPolling();
    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;

private:
    void onApplicationLoginResponse(Ref<ApplicationLoginResponse> response);
    void indexClubs();
    void placeInRanking(Ref<Club> club);
    void onViewChanged(Ref<RaraClip> clip);
    void onPollingResponse(Ref<BaseOrvixRPCObject> response);

    Ref<ClubGroup> _group;
    const Ref<Map<double, Ref<Club>>> _clubsById = make<Map<double, Ref<Club>>>();
    bool _validForAllClubs = false, _validForMostFitClubs = false;

    const Ref<Signal<Ref<ClubGroup>>> _groupUpdated = make<Signal<Ref<ClubGroup>>>();
    const Ref<Signal<Ref<Club>>> _clubUpdated = make<Signal<Ref<Club>>>();
    const Ref<Signal<>> _giftClaimed = make<Signal<>>(), _goalsChanged = make<Signal<>>();
};
