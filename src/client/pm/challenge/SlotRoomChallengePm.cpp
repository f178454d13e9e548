/*
 * Keeps only the ids of the challenges in the player's room, and leaves their data to ChallengePm.
 * The login to a room sets the ids, the answer to a spin refreshes the data and can drop ids, and
 * a replacement swaps one id for another. Lookups check the ids first and then ask ChallengePm, so
 * they return the latest stored data.
 */
#include "pm/challenge/SlotRoomChallengePm.h"

#include "GameSignals.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "data/challenge/ChallengeData.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/slot/SpinResponse.h"
#include "platform/log/Log.h"
#include "pm/challenge/ChallengePm.h"
#include "ui/challenge/ChallengeViews.h"

static constinit Log logger(SlotRoomChallengePm::record);

using Challenges = List<Ref<ChallengeData>>;

Ref<Challenges> SlotRoomChallengePm::challengesIn(BaseOrvixRPCObject& answer)
{
    Value list = answer.getAppendixValue("challengeDataList");
    return list.isNull() ? nullptr : listOf<ChallengeData>(list);
}

void SlotRoomChallengePm::iocInit()
{
    instance = this;
    GameSignals::instance->roomLoginResponse->add(this, &SlotRoomChallengePm::onRoomLoginResponse);
    GameSignals::instance->spinResponse->add(this, &SlotRoomChallengePm::onSpinResponse);
}

void SlotRoomChallengePm::iocDestroy()
{
    // If another object has become the instance meanwhile, the end of this one must not clear it.
    if (instance == this)
        instance = nullptr;
}

void SlotRoomChallengePm::onRoomLoginResponse(Ref<RoomLoginResponse> response)
{
    initOnRoomLogin(challengesIn(*response));
}

void SlotRoomChallengePm::onSpinResponse(Ref<SpinResponse> spinResponse)
{
    updateChallenges(challengesIn(*spinResponse));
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
    logger.debug("onRoomLoginResponse:: Started with {0} challenges", _ids->size());
}

void SlotRoomChallengePm::updateChallenges(Ref<Challenges> challengeDataList)
{
    // An aspect that returns true replaces the whole update. A null list means that the answer
    // said nothing about challenges, so the ids stay. An empty list goes on and can remove ids.
    if (notifyAspect<"SlotRoomChallengePm.updateChallenges">(this, challengeDataList) || !challengeDataList)
        return;
    ChallengePm::instance->addOrReplaceChallenges(challengeDataList);
    if (!_ids)
        return;
    // The result goes into a second list because getChallengeDataById() finds a challenge only
    // while its id is in `_ids`.
    auto staying = make<List<double>>();
    for (double id : _ids) {
        // With the ids 5 and 7, `newVersion` false for both and a list that contains only 7, 5 is
        // dropped. An id without stored data stays.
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
    // The loop goes on until no copy of the id is left. If it wasn't in the room, the new
    // challenge is added all the same.
    while (_ids->contains(removeChallengeId))
        _ids->remove(removeChallengeId);
    _ids->push(addChallengeData->id);
    auto change = make<Record>();
    change->set("oldChallengeId", removeChallengeId);
    change->set("newChallengeId", addChallengeData->id);
    // Comes last, so that listeners already find the new challenge in the room.
    _replaced->dispatch(change);
}

Ref<ChallengeData> SlotRoomChallengePm::getChallengeDataById(double challengeId) const
{
    return _ids && _ids->contains(challengeId) ? ChallengePm::instance->getChallengeById(challengeId) : nullptr;
}

// Builds a new list at each call and leaves out ids for which ChallengePm has no data.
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
