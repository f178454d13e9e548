#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

#include <unordered_set>

class AddOrApproveFriendResponse;
class ApplicationLoginResponseMessage;
class CRMUserInboxMessage;
class CoinsInboxMessage;
class CoinsInboxMessageClaimResponse;
class DataPollingSchedulerId;
class FriendRequestInboxMessage;
class IMiniGameInboxMessage;
class InboxMessage;
class InboxMessageClaimResponse;
class InboxRefreshResponse;
class MiniGameInboxMessageClaimResponse;
class OrvixRPC;
class PlayerGiftInboxMessage;
class ProductOfferInboxMessage;
class RoomLoginInboxMessage;

// The player's messages and gifts, which logins and polls keep up to date. To settle a message means to claim, accept
// or refuse it at the server. This class then passes the answer to the caller, who pays the coins or plays the
// mini-game.
class InboxPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    using Messages = List<Ref<InboxMessage>>;

    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<InboxPm> instance;

    // The player's messages, the newest first. This is the list itself, not a copy.
    PROPERTY Ref<Messages> messages() const { return _messages; }
    PROPERTY int messageCount() const { return _messages->size(); }
    Ref<InboxMessage> getMessageById(double id) const;
    bool isMessageExists(double id) const { return bool(getMessageById(id)); }
    // Returns whether a call that claims, accepts or refuses the message is under way. Until it has ended, none of this
    // can be done again.
    bool isBeingSettled(double id) const { return _settledIds.contains(id); }
    // Notes that the call settles (claims, accepts or refuses) the message, until the call has ended. Returns the call,
    // which the caller must send.
    Ref<OrvixRPC> settling(double id, Ref<OrvixRPC> call);
    // Returns whether there is a new message that opens the inbox automatically. Each message does that only once.
    bool hasAutoOpenMessage();
    PROPERTY int maxGiftsToClaimPerDay() const { return _maxGiftsToClaimPerDay; }

    const Ref<Signal<>> inboxChanged = make<Signal<>>();
    // Whether new messages dispatch `inboxChanged`. If some have arrived while this was false, it is dispatched once
    // when this becomes true.
    PROPERTY bool newMessagesNotificationEnabled() const { return _newMessagesNotificationEnabled; }
    PROPERTY void setNewMessagesNotificationEnabled(bool enabled);

    // ---- Changing the list. A message that was removed never comes back ----
    void updateMessages(Ref<Messages> incoming);
    void addInboxMessage(Ref<InboxMessage> message);
    void removeMessageById(double id);
    void deleteMessageFromServer(Ref<InboxMessage> message);
    // Returns an id for a message that the client creates itself. Each id is used only once.
    double getAvailableInternalMessageId();

    // ---- Handling a message. If this fails, the message stays and the player sees the usual error ----
    void claimCoinsInboxMessage(Ref<CoinsInboxMessage> message,
        Function<void(Ref<CoinsInboxMessageClaimResponse>)> listener = nullptr, Function<void()> onFailure = nullptr);
    void claimCRMUserInboxMessage(Ref<CRMUserInboxMessage> message,
        Function<void(Ref<CoinsInboxMessageClaimResponse>)> callback, Function<void()> onFailure = nullptr);
    void claimMiniGameMessage(Ref<IMiniGameInboxMessage> message,
        Function<void(Ref<MiniGameInboxMessageClaimResponse>)> callback, Function<void()> onFailure = nullptr);
    // Claims a gift from another player. The message stays in the inbox if the answer has an `inboxClaimError`.
    void claimPlayerMessage(Ref<PlayerGiftInboxMessage> message,
        Function<void(Ref<InboxMessageClaimResponse>)> callback, Function<void()> onFailure = nullptr);
    void approveFriendRequest(Ref<FriendRequestInboxMessage> message,
        Function<void(Ref<AddOrApproveFriendResponse>)> callback, Function<void()> onFailure = nullptr);
    // Tells the server that the player has claimed this message, but doesn't wait for an answer. The three functions
    // below also only tell the server what the player has done.
    void claimRoomLoginGameMessage(Ref<RoomLoginInboxMessage> message);
    void claimProductOfferInboxMessage(Ref<ProductOfferInboxMessage> message);
    void removeFriendRequest(Ref<FriendRequestInboxMessage> message);
    void sendGiftBack(double senderId);

    // ---- Polling ----
    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    void refreshNow();
    // Lets testers switch between a poll every 3 seconds and one every 5 minutes.
    void togglePolling();

    HANDLES void onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onInboxRefreshResponse(Ref<InboxRefreshResponse> response);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    void changeSchedule(Ref<DataPollingSchedulerId> schedule, bool atOnce);
    void claimWithoutResponse(double id);

    Ref<Messages> _messages = make<Messages>();
    std::unordered_set<double> _removedIds, _settledIds;
    double _lastInternalId = 0;
    // The schedule by which the inbox is polled, or null before the first login.
    Ref<DataPollingSchedulerId> _schedulerId;
    bool _newMessagesNotificationEnabled = true;
    int _maxGiftsToClaimPerDay = 0;
};
