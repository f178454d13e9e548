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

// The player's messages and gifts, kept in step with the server by logins and polls. It settles a message with the
// server and hands over the answer: paying the coins or playing the mini-game is up to the caller.
class InboxPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    using Messages = List<Ref<InboxMessage>>;

    // Null outside the main context.
    static inline Ref<InboxPm> instance;

    // The list itself, newest first.
    PROPERTY Ref<Messages> messages() const { return _messages; }
    PROPERTY int messageCount() const { return _messages->size(); }
    Ref<InboxMessage> getMessageById(double id) const;
    bool isMessageExists(double id) const { return bool(getMessageById(id)); }
    // From its call until the answer, which removes it, or the failure. Till then it can't be settled again.
    bool isBeingSettled(double id) const { return _settledIds.contains(id); }
    // For a call that the inbox doesn't make itself.
    Ref<OrvixRPC> settling(double id, Ref<OrvixRPC> call);
    // Whether one is there that opens the inbox by itself. Each does that only once.
    bool hasAutoOpenMessage();
    PROPERTY int maxGiftsToClaimPerDay() const { return _maxGiftsToClaimPerDay; }

    const Ref<Signal<>> inboxChanged = make<Signal<>>();
    // While it is off, new messages come without `inboxChanged`; switching it on tells once.
    PROPERTY bool newMessagesNotificationEnabled() const { return _newMessagesNotificationEnabled; }
    PROPERTY void setNewMessagesNotificationEnabled(bool enabled);

    // ---- Changing the list. A message that was removed never comes back ----
    void updateMessages(Ref<Messages> incoming);
    void addInboxMessage(Ref<InboxMessage> message);
    void removeMessageById(double id);
    void deleteMessageFromServer(Ref<InboxMessage> message);
    // For a message that the client makes itself; each is given once.
    double getAvailableInternalMessageId();

    // ---- Settling. After a failure the message stays, and the player is told as of any failed call ----
    void claimCoinsInboxMessage(Ref<CoinsInboxMessage> message,
        Function<void(Ref<CoinsInboxMessageClaimResponse>)> listener = nullptr, Function<void()> onFailure = nullptr);
    void claimCRMUserInboxMessage(Ref<CRMUserInboxMessage> message,
        Function<void(Ref<CoinsInboxMessageClaimResponse>)> callback, Function<void()> onFailure = nullptr);
    void claimMiniGameMessage(Ref<IMiniGameInboxMessage> message,
        Function<void(Ref<MiniGameInboxMessageClaimResponse>)> callback, Function<void()> onFailure = nullptr);
    // It stays when the answer has an `inboxClaimError`.
    void claimPlayerMessage(Ref<PlayerGiftInboxMessage> message,
        Function<void(Ref<InboxMessageClaimResponse>)> callback, Function<void()> onFailure = nullptr);
    void approveFriendRequest(Ref<FriendRequestInboxMessage> message,
        Function<void(Ref<AddOrApproveFriendResponse>)> callback, Function<void()> onFailure = nullptr);
    // These await nothing.
    void claimRoomLoginGameMessage(Ref<RoomLoginInboxMessage> message);
    void claimProductOfferInboxMessage(Ref<ProductOfferInboxMessage> message);
    void removeFriendRequest(Ref<FriendRequestInboxMessage> message);
    void sendGiftBack(double senderId);

    // ---- Polling ----
    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    void refreshNow();
    // For testers: between every 3 seconds and every 5 minutes.
    void togglePolling();

    HANDLES void onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onInboxRefreshResponse(Ref<InboxRefreshResponse> response);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext();

    void pollOn(Ref<DataPollingSchedulerId> schedule, bool atOnce);
    void claimUnheard(double id);

    Ref<Messages> _messages = make<Messages>();
    std::unordered_set<double> _removedIds, _settledIds;
    double _lastInternalId = 0;
    // Null before the first login.
    Ref<DataPollingSchedulerId> _schedulerId;
    bool _newMessagesNotificationEnabled = true;
    int _maxGiftsToClaimPerDay = 0;
};
