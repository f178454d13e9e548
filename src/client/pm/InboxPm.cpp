/*
 * Merges messages from logins, polls and the client itself into one list, and settles them at the
 * server. Everything that arrives goes through updateMessages(), which skips known and removed
 * ids, sorts the list and dispatches the change. Claims are sent by one helper that marks the id
 * as being settled until the call ends. On an answer the message is usually removed first, and
 * then the caller's callback runs. The sets of removed and settled ids are kept apart from the
 * list, so they also hold for messages that are no longer in it.
 */
#include "pm/InboxPm.h"

#include "common/persistent/HostCookieManager.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/friends/FriendRequest.h"
#include "data/lobby/InboxMessage.h"
#include "platform/log/Log.h"
#include "pm/GiftSendDates.h"
#include "pm/InboxRequests.h"
#include "pm/LobbyPm.h"
#include "pm/PlayerFriendsPm.h"
#include "pm/friends/SendToFriendsTask.h"
#include "rpc/CallFailure.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/ApplicationPm.h"
#include "ui/polling/DataPollingService.h"

static constinit Log logger(InboxPm::record);

using Schedule = DataPollingSchedulerId;

static constexpr const char* kFacade = "inboxFacade";
static constexpr const char* kViewedIdsKey = "Inbox.AutoOpened.ViewedMessageIds";
static constexpr int kViewedIdsKept = 5;
static constexpr int kBlue = 0x0000ff;

static double wholeParameter(const char* key)
{
    return leadingInteger(ApplicationPm::instance->getSystemParameter(key).orEmpty());
}

void InboxPm::onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message)
{
    // The server gives minutes and GiftSendDates needs milliseconds: 1440 becomes 86400000.
    GiftSendDates::giftsGracePeriodMillis =
        wholeParameter("client.giftsConfig.playerGiftMinimumIntervalInMins") * 60000;
    _maxGiftsToClaimPerDay = toInt32(wholeParameter("client.giftsConfig.playerMaxGiftsToClaimPerDay"));

    auto response = message->response();
    auto friends = PlayerFriendsPm::instance;
    // The friends must be refilled before their requests are read as inbox messages below, or the
    // inbox would get those of the previous login.
    friends->clear();
    friends->setFriendRequests(response->friendRequests);
    friends->lastIncomingFriendRequestTime = response->lastIncomingFriendRequestTime;
    friends->registerToDataPolling();

    auto incoming = make<Messages>(presentIn(response->inboxMessages));
    incoming->append(*friends->incomingFriendRequestsAsInboxMessages());
    updateMessages(incoming);

    // Later logins keep the current schedule, including one that a tester has chosen.
    if (message->firstLogin())
        changeSchedule(
            OrvixEnvironment::isProduction() ? Schedule::Scheduler_300_Seconds : Schedule::Scheduler_60_Seconds, false);
}

// ---- The list ----

Ref<InboxMessage> InboxPm::getMessageById(double id) const
{
    return firstIn(_messages, [&](const InboxMessage& message) { return message.id == id; });
}

// This is more than a query: it records the ids as viewed, so a second call returns false unless
// another such message has arrived.
bool InboxPm::hasAutoOpenMessage()
{
    auto opening = allIn(_messages, [](const InboxMessage& message) { return message.autoOpen; });
    if (opening->isEmpty())
        return false;
    auto store = HostCookieManager::getAppCookie();
    auto viewed = valuesIn(store->read(kViewedIdsKey))->copy();
    int before = viewed->size();
    for (auto message : opening)
        if (!viewed->contains(message->id))
            viewed->push(message->id);
    // No id was added, so each of these messages has opened the inbox before.
    if (viewed->size() == before)
        return false;

    // Messages that are still in the list are kept, because they would otherwise open the inbox at each login.
    for (int i = 0; i < viewed->size() && viewed->size() > kViewedIdsKept;) {
        // The oldest ids are at the front and go first. With 7 ids of which only the first is
        // still in the inbox, that one is skipped and the next two are removed, which leaves 5.
        // More than 5 remain if their messages are all still there.
        if (isMessageExists(viewed[i].toNumber()))
            ++i;
        else
            viewed->takeAt(i);
    }
    store->write(kViewedIdsKey, viewed);
    return true;
}

void InboxPm::setNewMessagesNotificationEnabled(bool enabled)
{
    // The new value is stored before the signal goes out. Setting true twice dispatches nothing,
    // but a change from false to true dispatches even if the list has stayed the same.
    if (std::exchange(_newMessagesNotificationEnabled, enabled) != enabled && enabled)
        inboxChanged->dispatch();
}

// Refuses invitations to rooms that the lobby doesn't have. Their ids aren't noted as removed, so
// a later poll can still add them once the room exists.
static bool isValid(const Ref<InboxMessage>& message)
{
    auto invitation = as<RoomLoginInboxMessage>(message);
    return !invitation || LobbyPm::instance->isRoomExists(invitation->roomId);
}

// Only adds messages: those missing from `incoming` stay, and a known id keeps its old object.
// Each message is pushed before the next is tested, so duplicates within one batch are dropped
// too.
void InboxPm::updateMessages(Ref<Messages> incoming)
{
    int before = _messages->size();
    for (auto& message : presentIn(incoming)) {
        if (_removedIds.contains(message->id) || isMessageExists(message->id) || !isValid(message))
            continue;
        logger.info("New Inbox Message id={0} - {1}", message->id, message->toString());
        _messages->push(message);
    }
    if (_messages->size() == before)
        return;
    _messages->sort([](auto& a, auto& b) { return a->dateSent > b->dateSent; });
    if (_newMessagesNotificationEnabled)
        inboxChanged->dispatch();
}

void InboxPm::addInboxMessage(Ref<InboxMessage> message) { updateMessages(make<Messages>(std::vector{message})); }

void InboxPm::removeMessageById(double id)
{
    // Noted even if the message isn't in the list, so that a poll answer already on its way can't
    // bring it back. Unlike additions, a removal is dispatched even while notifications are
    // disabled.
    _removedIds.insert(id);
    if (_messages->remove(getMessageById(id)))
        inboxChanged->dispatch();
}

void InboxPm::deleteMessageFromServer(Ref<InboxMessage> message)
{
    // The message disappears without waiting for the server, and a failed call doesn't restore it.
    removeMessageById(message->id);
    // A gift in send-back mode has already been claimed at the server, so there is nothing left to
    // delete.
    if (auto gift = as<PlayerGiftInboxMessage>(message); !gift || !gift->sendBackMode)
        make<OrvixRPC>(kFacade, "deleteInboxMessage", make<DeleteInboxMessageRequest>(message->id))->call();
}

// Goes one below the lowest id in use or given out before. If that is -1000, the results are -1001
// and then -1002, even if the first message is gone by then. A reused id could be among the
// removed ones, and its message would never appear.
double InboxPm::getAvailableInternalMessageId()
{
    double lowest = std::min(_lastInternalId, InboxMessage::INTERNAL_MESSAGE_BASE_ID);
    for (auto message : _messages)
        lowest = std::min(lowest, message->id);
    return _lastInternalId = lowest - 1;
}

// ---- Settling ----

Ref<OrvixRPC> InboxPm::settling(double id, Ref<OrvixRPC> call)
{
    _settledIds.insert(id);
    // Runs on success and on failure, because an id left in the set would block the message for
    // good.
    Function<void()> ended{this, [this, id] { _settledIds.erase(id); }};
    return alsoOnFailure(call->addCallback(ended), ended);
}

// Sends the claim for all kinds of server messages. Both callbacks are optional, and the id is
// marked before the call is sent.
static void claim(double id, OrvixRPC::Callback onAnswer = nullptr, Function<void()> onFailure = nullptr)
{
    auto call = make<OrvixRPC>(kFacade, "claimInboxMessage", make<InboxMessageClaimRequest>(id));
    InboxPm::instance->settling(id, call);
    if (onAnswer)
        call->addCallback(onAnswer);
    alsoOnFailure(call, onFailure)->call();
}

// Wraps a callback so that the message is removed first. The callback therefore sees a list
// without it. The id comes from the answer, so this suits only answers that carry the message's
// id.
template <class Answer>
static Function<void(Ref<Answer>)> removing(Ref<InboxPm> inbox, Function<void(Ref<Answer>)> callback)
{
    return {inbox, [inbox, callback](Ref<Answer> answer) {
                inbox->removeMessageById(answer->id);
                if (callback)
                    callback(answer);
            }};
}

void InboxPm::claimCoinsInboxMessage(Ref<CoinsInboxMessage> message,
    Function<void(Ref<CoinsInboxMessageClaimResponse>)> listener, Function<void()> onFailure)
{
    auto onAnswer = removing(this, listener).toCallable();
    if (!message->isInternalMessage())
        return claim(message->id, onAnswer, onFailure);
    // An internal message has no server call to pass to settling(), so its id is marked here.
    _settledIds.insert(message->id);
    Ref<SignalBase> claimed;
    try {
        claimed = message->internalMessageHandler->getReflectedProperty("claimed").to<Ref<SignalBase>>();
        // Connected before the handler is called, because the handler may dispatch the signal
        // during that call.
        claimed->addOnce(onAnswer);
        message->callHandler("claim", message);
    } catch (const std::exception&) {
        _settledIds.erase(message->id);
        // Otherwise the next attempt would pay the coins twice.
        if (claimed)
            claimed->remove(onAnswer);
        if (onFailure)
            onFailure();
        // The caller gets the exception as well as onFailure, after the id and the listener have
        // been cleaned up.
        throw;
    }
}

void InboxPm::claimCRMUserInboxMessage(Ref<CRMUserInboxMessage> message,
    Function<void(Ref<CoinsInboxMessageClaimResponse>)> callback, Function<void()> onFailure)
{
    claim(message->id, removing(this, callback).toCallable(), onFailure);
}

void InboxPm::claimMiniGameMessage(Ref<IMiniGameInboxMessage> message,
    Function<void(Ref<MiniGameInboxMessageClaimResponse>)> callback, Function<void()> onFailure)
{
    claim(message->messageId(), removing(this, callback).toCallable(), onFailure);
}

void InboxPm::claimPlayerMessage(Ref<PlayerGiftInboxMessage> message,
    Function<void(Ref<InboxMessageClaimResponse>)> callback, Function<void()> onFailure)
{
    auto onAnswer = [this, callback](Ref<InboxMessageClaimResponse> answer) {
        // Looked up before the removal, after which the list no longer has it. It is null if the
        // message was removed while the call was under way.
        auto gift = as<PlayerGiftInboxMessage>(getMessageById(answer->id));
        // This doesn't use removing(), because a refused claim must leave the message in the
        // inbox. The callback gets the answer in both cases.
        if (answer->inboxClaimError.isNull()) {
            removeMessageById(answer->id);
            if (gift && GiftSendDates::isGiftSendingPossible(Text::of(gift->senderId)))
                gift->sendBackMode = true;
        }
        if (callback)
            callback(answer);
    };
    claim(message->id, {this, onAnswer}, onFailure);
}

// Removes the message before the call, so it stays away even if the server never gets the claim.
void InboxPm::claimWithoutResponse(double id)
{
    removeMessageById(id);
    claim(id);
}

void InboxPm::claimRoomLoginGameMessage(Ref<RoomLoginInboxMessage> message) { claimWithoutResponse(message->id); }

void InboxPm::claimProductOfferInboxMessage(Ref<ProductOfferInboxMessage> message)
{
    claimWithoutResponse(message->id);
}

void InboxPm::sendGiftBack(double senderId)
{
    if (!GiftSendDates::isGiftSendingPossible(Text::of(senderId)))
        return;
    // Marked before sending, so a second request during the call is already refused by the check
    // above.
    GiftSendDates::markGiftSentNow(Text::of(senderId));
    auto sending = make<SendToFriendsTask>();
    sending->userIds = make<List<double>>(std::vector{senderId});
    sending->execute();
}

void InboxPm::approveFriendRequest(Ref<FriendRequestInboxMessage> message,
    Function<void(Ref<AddOrApproveFriendResponse>)> callback, Function<void()> onFailure)
{
    auto onAnswer = [this, message, callback](Ref<AddOrApproveFriendResponse> answer) {
        // Uses the id of the message, since the request itself is made with the requester's id.
        removeMessageById(message->id);
        if (callback)
            callback(answer);
    };
    PlayerFriendsPm::instance->addOrApproveFriend(message->requesterId, {this, onAnswer}, onFailure);
}

void InboxPm::removeFriendRequest(Ref<FriendRequestInboxMessage> message)
{
    PlayerFriendsPm::instance->removeFriend(message->requesterId);
    // Otherwise, the player couldn't ask that player later.
    PlayerFriendsPm::instance->removeFriendRequestsById(message->requesterId);
    removeMessageById(message->id);
}

// ---- Polling ----

Ref<BaseOrvixRPCObject> InboxPm::createDataPollingRequest() { return make<InboxRefreshRequest>(); }

void InboxPm::onInboxRefreshResponse(Ref<InboxRefreshResponse> response) { updateMessages(response->messages); }

void InboxPm::changeSchedule(Ref<Schedule> schedule, bool atOnce)
{
    // The old schedule must be removed before the new one is added. refreshNow() passes the same
    // schedule again, and the reverse order would cancel the polling just requested.
    DataPollingService::instance->removeDataPollingScheduler(std::exchange(_schedulerId, schedule), this);
    DataPollingService::instance->scheduleDataPolling(schedule, this, atOnce);
}

void InboxPm::refreshNow()
{
    // Before the first login there is no schedule, and a refresh does nothing.
    if (_schedulerId)
        changeSchedule(_schedulerId, true);
}

// Any schedule other than 3 seconds counts as slow. Outside production, switching twice therefore
// ends at 5 minutes and not at the 60 seconds set by the login.
void InboxPm::togglePolling()
{
    bool wasFast = _schedulerId == Schedule::Scheduler_3_Seconds;
    NativeStageMessage::showNotification(wasFast ? "Inbox Message - Data Polling - now every 5 minutes"
                                                 : "Inbox Message - Data Polling - now every 3 seconds",
        kBlue);
    changeSchedule(wasFast ? Schedule::Scheduler_300_Seconds : Schedule::Scheduler_3_Seconds, false);
}
