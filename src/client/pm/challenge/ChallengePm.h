#pragma once

class ChallengeData;
class ChallengeDataList;
class ChallengeGroup;
class ITask;
class NewChallengeView;
class PaymentSuccessMessage;

// The latest data of each challenge, and the tasks that show the player's progress. A challenge gives the player goals
// to reach, and a prize at the end.
class ChallengePm : public Object {
    CLASS()
public:
    static inline Ref<ChallengePm> instance;

    void init();
    static void reset();
    void destroyByContext() { instance = nullptr; }
    void onApplicationLoginResponse(Ref<Object> response);

    void addOrReplaceChallenge(Ref<ChallengeData> challengeData);
    void addOrReplaceChallenges(Ref<List<Ref<ChallengeData>>> challenges);
    // Returns the records in which a goal was completed just now, each only once. The player may not have seen this
    // yet, even if a newer record of the same challenge has arrived since.
    UNLISTED std::vector<Ref<ChallengeData>> takeCompletions() { return std::exchange(_completions->items(), {}); }
    void replaceActiveChallengeOfGroupId(double challengeGroupId, Ref<ChallengeData> newActiveChallenge);

    Ref<ChallengeData> getChallengeById(double challengeId) const;
    Ref<ChallengeData> getChallengeByProgramName(Text programName) const;
    Ref<List<Ref<ChallengeData>>> getSystemWideChallenges() const;
    PROPERTY Ref<List<Ref<ChallengeData>>> systemChallenges() const { return getSystemWideChallenges(); }
    PROPERTY Ref<ChallengeData> systemChallengeInGroup() const;
    PROPERTY Ref<ChallengeGroup> challengeGroup() const { return _group; }

    // createPaymentCompletedTasks() and createUpdateTasksFromChallengeDataList() return tasks that show the player's
    // progress in the given challenges. They don't store the challenges.
    Ref<ITask> createPaymentCompletedTasks(Ref<PaymentSuccessMessage> message);
    Ref<ITask> createUpdateTasksFromChallengeDataList(Ref<ChallengeDataList> list);
    bool shouldOpenPopupOnAppLogin() const;
    Ref<ITask> getLobbySystemChallengePopupOnAppLogin() const;

    void registerChallengeView(Ref<NewChallengeView> view);
    void unregisterChallengeView(Ref<NewChallengeView> view);
    Ref<List<Ref<NewChallengeView>>> getChallengeViews(double challengeId) const;
    PROPERTY Ref<List<Ref<NewChallengeView>>> challengeViews() const { return _views; }

    Ref<ChallengeDataList> challengesWaitingToProcessInSpin;

private:
    Ref<ChallengeData> challengeOfLoginPopup() const;
    void store(Ref<ChallengeData> challenge);

    // The latest data of all challenges, in the order in which their ids first arrived.
    Ref<List<Ref<ChallengeData>>> _challenges = make<List<Ref<ChallengeData>>>();
    Ref<List<Ref<ChallengeData>>> _completions = make<List<Ref<ChallengeData>>>();
    Ref<List<Ref<NewChallengeView>>> _views = make<List<Ref<NewChallengeView>>>();
    Ref<ChallengeGroup> _group;
};
