#include "pm/challenge/ChallengePm.h"

#include "GameSignals.h"
#include "common/ApplicationRestartSignal.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/challenge/ChallengeData.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/shop/PurchasePrice.h"
#include "data/slot/SpinResponse.h"
#include "platform/log/Log.h"
#include "services/shop/PaymentSuccessMessage.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/RaraClip.h"
#include "ui/challenge/ChallengeViews.h"

using Challenges = List<Ref<ChallengeData>>;

static constinit Log logger(SlotRoomChallengePm::record);
static constexpr const char* kSource = "ChallengePm.createPaymentCompletedTasks";

void ChallengePm::init()
{
    instance = this;
    ViewInitRequestCommand::register_("ChallengeView", &NewChallengeView::initByRaraClipProgramName);
    ApplicationRestartSignal::signal()->addOnce(&ChallengePm::reset);
    GameSignals::instance->applicationLoginResponseArrived->addOnce({this, &ChallengePm::onApplicationLoginResponse});
}

void ChallengePm::reset()
{
    ViewInitRequestCommand::unRegister("ChallengeView", &NewChallengeView::initByRaraClipProgramName);
}

void ChallengePm::onApplicationLoginResponse(Ref<Object> response)
{
    auto login = as<ApplicationLoginResponse>(response)->getAppendixValue("appLoginChallenge").as<AppLoginChallenge>();
    if (!login)
        return;
    for (auto& challenge : presentIn(login->challengeDatas))
        store(challenge);
    _group = login->challengeGroup;
}

void ChallengePm::store(Ref<ChallengeData> challenge)
{
    if (auto old = getChallengeById(challenge->id))
        _challenges[_challenges->indexOf(old)] = challenge;
    else
        _challenges->push(challenge);
}

void ChallengePm::addOrReplaceChallenge(Ref<ChallengeData> challengeData)
{
    auto old = getChallengeById(challengeData->id);
    store(challengeData);
    if (challengeData->isPartial())
        challengeData->mergeDataFromOldChallenge(old);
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

Ref<ChallengeData> ChallengePm::systemChallengeInGroup() const
{
    return firstIn(getSystemWideChallenges(), [](auto& each) { return each.challengeGroupId > 0; });
}

Ref<ITask> ChallengePm::createPaymentCompletedTasks(Ref<PaymentSuccessMessage> message)
{
    if (notifyAspect<"ChallengePm.createPaymentCompletedTasks">(this, message))
        return replacedResult<Ref<ITask>>();
    auto tasks = make<TaskSequence>();
    for (auto extra : listOf<PaymentChallengesExtraData>(message->paymentExtraDatas))
        for (auto challenge : listOf<ChallengeData>(extra->getAppendixValue("challengeDatas")))
            if (challenge->newVersion || challenge->parallelGoals)
                ChallengeTask::appendUpdate(tasks, challenge, kSource);
    return tasks;
}

Ref<ITask> ChallengePm::createUpdateTasksFromChallengeDataList(Ref<ChallengeDataList> list)
{
    if (notifyAspect<"ChallengePm.createUpdateTasksFromChallengeDataList">(this, list))
        return replacedResult<Ref<ITask>>();
    auto tasks = make<TaskSequence>();
    if (list)
        for (auto& challenge : presentIn(list->challengeDatas))
            ChallengeTask::appendUpdate(tasks, challenge, kSource);
    return tasks;
}

Ref<ChallengeData> ChallengePm::challengeOfLoginPopup() const
{
    return firstIn(getSystemWideChallenges(), [](auto& each) { return each.popupsPakUrl && each.showPopupOnAppLogin; });
}

bool ChallengePm::shouldOpenPopupOnAppLogin() const { return bool(challengeOfLoginPopup()); }

Ref<ITask> ChallengePm::getLobbySystemChallengePopupOnAppLogin() const
{
    auto challenge = challengeOfLoginPopup();
    if (!challenge)
        return nullptr;
    if (challenge->newVersion)
        return make<NewChallengePopup>(challenge);
    auto popup = make<ChallengeProgressPopup>(ChallengeProgressPopupMode::Static);
    popup->challengeId = challenge->id;
    popup->pakUrl = challenge->popupsPakUrl;
    return popup;
}

void ChallengePm::registerChallengeView(Ref<NewChallengeView> view)
{
    if (view && !_views->contains(view))
        _views->push(view);
}

void ChallengePm::unregisterChallengeView(Ref<NewChallengeView> view) { _views->remove(view); }

Ref<List<Ref<NewChallengeView>>> ChallengePm::getChallengeViews(double challengeId) const
{
    return allIn(_views, [&](auto& view) { return view.challengeId() == challengeId; });
}

// ---- In a room ----

// Null when the answer has no such list, which is not the same as an empty one.
static Ref<Challenges> challengesOf(BaseOrvixRPCObject& answer)
{
    Value list = answer.getAppendixValue("challengeDataList");
    return list.isNull() ? nullptr : listOf<ChallengeData>(list);
}

void SlotRoomChallengePm::iocInit()
{
    instance = this;
    GameSignals::instance->roomLoginResponse->add({this, &SlotRoomChallengePm::onRoomLoginResponse});
    GameSignals::instance->spinResponse->add({this, &SlotRoomChallengePm::onSpinResponse});
}

void SlotRoomChallengePm::iocDestroy()
{
    if (instance == this)
        instance = nullptr;
    _ids = nullptr;
    _replaced->removeAll();
    GameSignals::instance->roomLoginResponse->remove({this, &SlotRoomChallengePm::onRoomLoginResponse});
    GameSignals::instance->spinResponse->remove({this, &SlotRoomChallengePm::onSpinResponse});
}

void SlotRoomChallengePm::onRoomLoginResponse(Ref<RoomLoginResponse> response)
{
    initOnRoomLogin(challengesOf(*response));
}

void SlotRoomChallengePm::onSpinResponse(Ref<SpinResponse> spinResponse)
{
    updateChallenges(challengesOf(*spinResponse));
}

void SlotRoomChallengePm::initOnRoomLogin(Ref<Challenges> challengeDataList)
{
    auto challenges = presentIn(challengeDataList);
    if (challenges.empty())
        return logger.debug("onRoomLoginResponse:: Has no Challenges");
    _ids = make<List<double>>();
    for (auto& challenge : challenges) {
        _ids->push(challenge->id);
        ChallengePm::instance->addOrReplaceChallenge(challenge);
    }
    logger.debug(Text("onRoomLoginResponse:: Started with ") + _ids->size() + " challenges");
}

void SlotRoomChallengePm::updateChallenges(Ref<Challenges> challengeDataList)
{
    if (notifyAspect<"SlotRoomChallengePm.updateChallenges">(this, challengeDataList) || !challengeDataList)
        return;
    ChallengePm::instance->addOrReplaceChallenges(challengeDataList);
    if (!_ids)
        return;
    auto staying = make<List<double>>();
    for (double id : _ids) {
        auto challenge = getChallengeDataById(id);
        if (!challenge || challenge->newVersion
            || firstIn(challengeDataList, [&](auto& each) { return each.id == id; }))
            staying->push(id);
    }
    _ids = staying;
}

void SlotRoomChallengePm::replaceChallengeInRoom(double removeChallengeId, Ref<ChallengeData> addChallengeData)
{
    ChallengePm::instance->addOrReplaceChallenge(addChallengeData);
    if (!_ids)
        return;
    while (_ids->contains(removeChallengeId))
        _ids->remove(removeChallengeId);
    _ids->push(addChallengeData->id);
    auto change = make<Record>();
    change->set("oldChallengeId", removeChallengeId);
    change->set("newChallengeId", addChallengeData->id);
    _replaced->dispatch(change);
}

Ref<ChallengeData> SlotRoomChallengePm::getChallengeDataById(double challengeId) const
{
    return _ids && _ids->contains(challengeId) ? ChallengePm::instance->getChallengeById(challengeId) : nullptr;
}

Ref<Challenges> SlotRoomChallengePm::challengeDataList() const
{
    auto challenges = make<Challenges>();
    if (_ids)
        for (double id : _ids)
            if (auto challenge = getChallengeDataById(id))
                challenges->push(challenge);
    return challenges;
}

bool SlotRoomChallengePm::shouldShowProgressPopup() const
{
    return bool(
        firstIn(challengeDataList(), [](auto& each) { return each.popupsPakUrl && each.showPopupOnRoomLogin; }));
}
