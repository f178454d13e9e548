/*
 * Learns the ids of open friend match invitations from the login, from push messages and from
 * polls, fetches those that are new, and offers them to the player one at a time. The ids pass
 * through fetchNew(), which records them in _knownIds and requests the details. The answers wait
 * in _matchInvitations until offerNext() turns one into a notification. Ids pushed before the
 * lobby is initialized are held back until onFirstLobby(). Polling moves between schedules, and
 * _schedulerId holds the current one.
 */
#include "pm/FriendMatchInvitationPm.h"

#include "GameSignals.h"
#include "com/kelvark/CoreUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/TimeoutHelper.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/matches/MatchInvitation.h"
#include "pm/LobbyPm.h"
#include "pm/MatchInvitationPm.h"
#include "pm/MatchPolling.h"
#include "pm/MatchTrackingPm.h"
#include "services/matches/MatchCommand.h"
#include "services/push/PushNotificationMessage.h"
#include "ui/application/ApplicationPm.h"
#include "ui/notification/GameNotificationMessage.h"
#include "ui/notification/GameNotificationMessageService.h"
#include "ui/polling/DataPollingService.h"

using Schedule = DataPollingSchedulerId;

static constexpr int kFrequentPollsMs = 45000, kOfferAgainAfterMs = 2000, kForgetWatchedAfterMs = 5000,
                     kFirstPollAfterMs = 10000;

void FriendMatchInvitationPm::init()
{
    instance = this;
    _matchInvitations = make<List<Ref<FriendMatchInvitationInfo>>>();
    auto signals = GameSignals::instance;
    signals->pushNotificationMessageReceived->add(this, &FriendMatchInvitationPm::onPushMessage);
    signals->lobbyBecameVisible->addOnce(this, &FriendMatchInvitationPm::onFirstLobby);
    // MatchInvitationPm::instance is read only when this signal comes, so init() doesn't depend on
    // it being set already.
    signals->applicationModelsInitialized->addOnce(this, [this] {
        MatchInvitationPm::instance->matchInvitationRejected()->add(this, &FriendMatchInvitationPm::onRejected);
    });
}

void FriendMatchInvitationPm::onFirstLobby()
{
    auto ids = make<List<double>>();
    if (auto sent = ApplicationPm::instance->applicationLoginResponse()->appLoginMatchData;
        sent && sent->openInvitationIds)
        ids->append(*sent->openInvitationIds);
    // An id can be in both lists. fetchNew() records each id as it goes, so 5 and 6 from the login
    // and 6 from a push message request just 5 and 6.
    ids->append(*_preAppInitializationInvitationIds);
    fetchNew(ids);
    // fetchNew() sets the schedule only if there is something to fetch, so this call makes sure
    // that polling also begins after a login without invitations.
    TimeoutHelper::invokeLater({this, &FriendMatchInvitationPm::resetMatchInvitationFrequency}, kFirstPollAfterMs);
}

void FriendMatchInvitationPm::onPushMessage(Ref<PushNotificationMessage> message)
{
    auto content = message->jsonObject.as<JSONObject>();
    if (message->type != "MatchInvitation" || !content)
        return;
    double id = content->getNumber("matchInvitationId");
    if (LobbyPm::instance->initialized())
        fetchNew(make<List<double>>(std::vector{id}));
    else
        _preAppInitializationInvitationIds->push(id);
}

Ref<BaseOrvixRPCObject> FriendMatchInvitationPm::createDataPollingRequest()
{
    return make<GetOpenMatchInvitationIdsRequest>();
}

void FriendMatchInvitationPm::switchSchedule(Ref<Schedule> target)
{
    if (target == _schedulerId)
        return;
    // The old schedule is removed before the new one is added, so that this object isn't polled on
    // both. The exchange stores the target and yields the old schedule in one step.
    DataPollingService::instance->removeDataPollingScheduler(std::exchange(_schedulerId, target), this);
    DataPollingService::instance->scheduleDataPolling(target, this, true);
}

void FriendMatchInvitationPm::increaseMatchInvitationFrequency()
{
    _frequentRequestStartTime = CoreUtils::getTimer2();
    switchSchedule(Schedule::Scheduler_3_Seconds);
}

void FriendMatchInvitationPm::resetMatchInvitationFrequency()
{
    _frequentRequestStartTime = -1;
    switchSchedule(Schedule::Scheduler_60_Seconds);
}

void FriendMatchInvitationPm::onGetOpenMatchInvitationIdsResponse(Ref<GetOpenMatchInvitationIdsResponse> response)
{
    if (response->openMatchInvitationIds)
        fetchNew(response->openMatchInvitationIds);
    // This follows fetchNew(), which resets the start time when it finds new ids, so the choice of
    // the schedule already takes that into account.
    switchSchedule(scheduleForMatches(_frequentRequestStartTime, kFrequentPollsMs));
}

void FriendMatchInvitationPm::fetchNew(Ref<List<double>> ids)
{
    auto newIds = make<List<double>>();
    for (double id : ids)
        if (!_knownIds->contains(id)) {
            // The id is recorded before the answer arrives. Otherwise the next poll, which may
            // come 3 seconds later, would request the same invitation again. onRequestFailed()
            // undoes this if the request fails.
            _knownIds->push(id);
            newIds->push(id);
        }
    if (newIds->isEmpty())
        return;
    dispatcher(make<GetOpenMatchInvitationsRequest>(newIds));
    // New invitations end a period of frequent polling.
    resetMatchInvitationFrequency();
}

void FriendMatchInvitationPm::onRequestFailed(Ref<MatchRequestFailedMessage> message)
{
    // Forgetting the ids lets a later poll that still lists them fetch them again. Failures of
    // other requests are ignored.
    if (auto fetch = as<GetOpenMatchInvitationsRequest>(message->request))
        for (double id : fetch->openMatchInvitationIds)
            forget(id);
}

void FriendMatchInvitationPm::onGetOpenMatchInvitationResponse(Ref<GetOpenMatchInvitationsResponse> response)
{
    for (auto& invitation : presentIn(response->invitations))
        _matchInvitations->push(invitation);
    // Listeners are told before the next offer, so they can take an invitation with
    // findAndRemoveNotification() before it becomes a notification.
    _newInvitationsArrived->dispatch();
    offerNext();
}

void FriendMatchInvitationPm::enableNotifications()
{
    _notificationEnabled = true;
    offerNext();
}

void FriendMatchInvitationPm::offerNext()
{
    if (_matchInvitations->isEmpty())
        return;
    if (!_notificationEnabled) {
        // The invitations stay in the list, and the same question is asked again 2 seconds later.
        TimeoutHelper::invokeLater({this, &FriendMatchInvitationPm::offerNext}, kOfferAgainAfterMs);
        return;
    }
    // The highest id counts as the newest: of 11, 14 and 12, the invitation 14 is offered first,
    // and 12 follows when 14 is declined.
    auto newest =
        *std::ranges::max_element(_matchInvitations->items(), {}, [](auto& one) { return one->matchInvitationId; });
    _matchInvitations->remove(newest);
    // An invitation to a room that doesn't exist is rejected without asking the player.
    if (!LobbyPm::instance->isRoomExists(newest->roomId))
        return MatchInvitationPm::instance->rejectMatchInvitation(newest->matchInvitationId);
    _lastInvitation = make<GameNotificationMessage_FriendMatchInvitation>(newest);
    _lastInvitation->getActionSignal()->addOnce(this, &FriendMatchInvitationPm::onAnswered);
    GameNotificationMessageService::instance->addGameNotificationMessage(_lastInvitation);
}

void FriendMatchInvitationPm::onAnswered(Ref<GameNotificationMessage_FriendMatchInvitation> notification)
{
    // After an acceptance no further invitation is offered here. The others wait until something
    // else calls offerNext().
    if (notification->isInvitationAccepted())
        return MatchInvitationPm::instance->openFriendMatchInvitationPopup(notification->invitation(), false, false);
    MatchInvitationPm::instance->rejectMatchInvitation(notification->invitation()->matchInvitationId);
    offerNext();
}

void FriendMatchInvitationPm::rejectLastInvitation()
{
    // The field is cleared before reject() runs, so a second call does nothing, and a new
    // invitation that offerNext() stores in the meantime isn't overwritten.
    if (auto last = std::exchange(_lastInvitation, nullptr))
        last->reject();
}

void FriendMatchInvitationPm::onRejected(double matchInvitationId)
{
    // The id is recorded even if it was never fetched, so a later poll or push message doesn't
    // bring the rejected invitation back.
    if (!_knownIds->contains(matchInvitationId))
        _knownIds->push(matchInvitationId);
    _matchInvitations->remove(
        firstIn(_matchInvitations, [&](auto& waiting) { return waiting.matchInvitationId == matchInvitationId; }));
}

Ref<FriendMatchInvitationInfo> FriendMatchInvitationPm::findAndRemoveNotification(
    Ref<FriendMatchInvitationInfo> invitation)
{
    // The caller gets the instance that was waiting here, or null if none matches. Its id stays in
    // _knownIds, so it isn't fetched again.
    auto found = firstIn(_matchInvitations, [&](auto& waiting) { return waiting.isSameAs(invitation); });
    _matchInvitations->remove(found);
    return found;
}

void FriendMatchInvitationPm::markInvitationAsWatched(double matchInvitationId)
{
    // The id stays known for another 5 seconds, so polls in that time don't fetch the invitation
    // again. Unknown ids need no timer.
    if (_knownIds->contains(matchInvitationId))
        TimeoutHelper::invokeLater(
            {this, &FriendMatchInvitationPm::forget}, kForgetWatchedAfterMs, {matchInvitationId});
}
