/*
 * Holds the player's challenges in one list, with at most one entry per id as long as they enter
 * through store(). The login fills the list, and later updates replace entries, fill in partial
 * data and collect completed goals. Payments and update lists are turned into task sequences
 * without changing the list here. Lookups scan the list in order, so the first match wins, also
 * when choosing the popup for the login. Views register themselves so that they can be found by
 * challenge.
 */
#include "pm/challenge/ChallengePm.h"

#include "GameSignals.h"
#include "common/ApplicationRestartSignal.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/challenge/ChallengeData.h"
#include "data/shop/PurchasePrice.h"
#include "pm/KeyedCollection.h"
#include "services/shop/PaymentSuccessMessage.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "ui/challenge/ChallengeViews.h"

using Challenges = List<Ref<ChallengeData>>;
static constexpr const char* kSource = "ChallengePm.createPaymentCompletedTasks";

void ChallengePm::init()
{
    instance = this;
    ViewInitRequestCommand::register_("ChallengeView", &NewChallengeView::initByRaraClipProgramName);
    // reset() is connected without an object, so it can undo only the registration above and
    // doesn't touch the challenges. It must name the same command and function as here.
    ApplicationRestartSignal::signal()->addOnce(&ChallengePm::reset);
    GameSignals::instance->applicationLoginResponseArrived->addOnce(this, &ChallengePm::onApplicationLoginResponse);
}

void ChallengePm::reset()
{
    ViewInitRequestCommand::unRegister("ChallengeView", &NewChallengeView::initByRaraClipProgramName);
}

void ChallengePm::onApplicationLoginResponse(Ref<Object> response)
{
    auto login = as<ApplicationLoginResponse>(response)->getAppendixValue("appLoginChallenge").as<AppLoginChallenge>();
    // A login without challenge data leaves the challenges and the group as they were.
    if (!login)
        return;
    // Uses store() directly, so challenges from the login are neither merged with older ones nor
    // added to the completions.
    for (auto& challenge : presentIn(login->challengeDatas))
        store(challenge);
    _group = login->challengeGroup;
}

void ChallengePm::store(Ref<ChallengeData> challenge) { replaceOrAppend(_challenges, challenge, &ChallengeData::id); }

void ChallengePm::addOrReplaceChallenge(Ref<ChallengeData> challengeData)
{
    // Must be fetched before store(), which replaces the entry with this id. Otherwise the merge
    // would get the new challenge as its own predecessor. It is null if the id is new.
    auto old = getChallengeById(challengeData->id);
    store(challengeData);
    if (challengeData->isPartial())
        challengeData->mergeDataFromOldChallenge(old);
    // Checked after the merge, so that a partial update is judged with the data taken over from
    // the old challenge.
    if (challengeData->hasCompletedGoalNow())
        _completions->push(challengeData);
}

void ChallengePm::addOrReplaceChallenges(Ref<Challenges> challenges)
{
    for (auto& challenge : presentIn(challenges))
        addOrReplaceChallenge(challenge);
}

void ChallengePm::replaceActiveChallengeOfGroupId(double challengeGroupId, Ref<ChallengeData> newActiveChallenge)
{
    if (_group)
        _group->activeChallengeId = newActiveChallenge->id;
    // The old challenge has to be removed explicitly, because store() replaces only by id. If
    // challenge 11 of the group gives way to 12, storing alone would keep both.
    if (auto old = firstIn(_challenges, [&](auto& each) { return each.challengeGroupId == challengeGroupId; }))
        _challenges->remove(old);
    store(newActiveChallenge);
}

Ref<ChallengeData> ChallengePm::getChallengeById(double challengeId) const
{
    return firstIn(_challenges, [&](auto& each) { return each.id == challengeId; });
}

Ref<ChallengeData> ChallengePm::getChallengeByProgramName(Text programName) const
{
    return firstIn(_challenges, [&](auto& each) { return each.programName == programName; });
}

Ref<Challenges> ChallengePm::getSystemWideChallenges() const
{
    return allIn(_challenges, [](auto& each) { return each.challengeType == ChallengeType::SystemWide; });
}

// An id of 0 or less means that the challenge belongs to no group here.
Ref<ChallengeData> ChallengePm::systemChallengeInGroup() const
{
    return firstIn(getSystemWideChallenges(), [](auto& each) { return each.challengeGroupId > 0; });
}

Ref<ITask> ChallengePm::createPaymentCompletedTasks(Ref<PaymentSuccessMessage> message)
{
    // An aspect can supply the tasks itself. Its result is then returned as it is, and nothing
    // below runs.
    if (auto replaced = notifyAspect<"ChallengePm.createPaymentCompletedTasks", Ref<ITask>>(this, message))
        return *replaced;
    auto tasks = make<TaskSequence>();
    for (auto extra : listOf<PaymentChallengesExtraData>(message->paymentExtraDatas))
        for (auto challenge : listOf<ChallengeData>(extra->getAppendixValue("challengeDatas")))
            if (challenge->newVersion || challenge->parallelGoals)
                ChallengeTask::appendUpdate(tasks, challenge, kSource);
    return tasks;
}

Ref<ITask> ChallengePm::createUpdateTasksFromChallengeDataList(Ref<ChallengeDataList> list)
{
    if (auto replaced = notifyAspect<"ChallengePm.createUpdateTasksFromChallengeDataList", Ref<ITask>>(this, list))
        return *replaced;
    auto tasks = make<TaskSequence>();
    // Without a list, the caller gets an empty sequence instead of null.
    if (list)
        for (auto& challenge : presentIn(list->challengeDatas))
            ChallengeTask::appendUpdate(tasks, challenge, kSource);
    return tasks;
}

Ref<ChallengeData> ChallengePm::challengeOfLoginPopup() const
{
    // Both conditions must hold: a challenge that asks for a popup but has no package for it is
    // passed over in favour of the next one.
    return firstIn(getSystemWideChallenges(), [](auto& each) { return each.popupsPakUrl && each.showPopupOnAppLogin; });
}

bool ChallengePm::shouldOpenPopupOnAppLogin() const { return bool(challengeOfLoginPopup()); }

Ref<ITask> ChallengePm::getLobbySystemChallengePopupOnAppLogin() const
{
    // Uses the same choice as shouldOpenPopupOnAppLogin(), so the result is null exactly when that
    // returns false for the same list.
    auto challenge = challengeOfLoginPopup();
    if (!challenge)
        return nullptr;
    if (challenge->newVersion)
        return make<NewChallengePopup>(challenge);
    // Older challenges get the progress popup, which is given the id and the package separately
    // instead of the challenge itself.
    auto popup = make<ChallengeProgressPopup>(ChallengeProgressPopupMode::Static);
    popup->challengeId = challenge->id;
    popup->pakUrl = challenge->popupsPakUrl;
    return popup;
}

void ChallengePm::registerChallengeView(Ref<NewChallengeView> view)
{
    // Each view is kept once, so a single unregisterChallengeView() is enough even after repeated
    // registration.
    if (view && !_views->contains(view))
        _views->push(view);
}

void ChallengePm::unregisterChallengeView(Ref<NewChallengeView> view) { _views->remove(view); }

Ref<List<Ref<NewChallengeView>>> ChallengePm::getChallengeViews(double challengeId) const
{
    // Reads the id from each view at the time of the call, so a view that has switched to another
    // challenge is found under the new one.
    return allIn(_views, [&](auto& view) { return view.challengeId() == challengeId; });
}
