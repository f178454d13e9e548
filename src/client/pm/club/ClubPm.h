#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class ApplicationLoginResponse;
class Club;
class ClubGroup;
class ITask;
class RaraClip;

// The one group of clubs that the run's first login brings, and the player's club in it. Without a group there are no
// clubs, and nothing can be changed. What is not found is null.
class ClubPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    static inline Ref<ClubPm> instance;
    // The clubs of one page of the ranking, and of the list of those that suit the player best.
    static inline int CLUBS_PAGINATION_COUNT = 100, MOST_FIT_CLUBS_COUNT = 10;

    // By the modules, in each run. From then on art can ask for club buttons and views.
    void init();
    static void reset();
    static void onInitButtonRequest(Ref<RaraClip> clip);

    // ---- The group. Each of the first two gives the one, whatever is asked for ----
    Ref<ClubGroup> getClubGroup(Value /*clubGroupId*/ = nullptr) const { return _group; }
    Ref<ClubGroup> getClubGroupByProgramName(Text) const { return _group; }
    void updateClubGroup(Ref<ClubGroup> group);
    PROPERTY Ref<Signal<Ref<ClubGroup>>> groupUpdated() const { return _groupUpdated; }
    PROPERTY bool clansV2() const;
    // The popup that tells of clubs, on the level that opens them; else a task that does nothing.
    Ref<ITask> getLevelUpUnlockTask(int newLevelNumber) const;

    // ---- Its clubs ----
    PROPERTY Ref<List<Ref<Club>>> clubs() const;
    Ref<Club> getClub(double clubId) const { return _clubsById->get(clubId); }
    // In place of all that are known.
    void initClubs(Ref<List<Ref<Club>>> newClubs, bool hasMoreBefore, bool hasMoreAfter);
    void updateClubs(Ref<List<Ref<Club>>> newClubs, bool hasMoreBefore, bool hasMoreAfter);
    // In the place of the one of that id, else at that of its rank.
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
    // Told by the screens.
    PROPERTY Ref<Signal<>> giftClaimedSucceedSignal() const { return _giftClaimed; }
    double lastGiftAskingTime = 0;
    bool tutorialFlow = false;

    // It is polled while its forum is shown.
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
