#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class CoinsInboxMessage;
class MatchingSegmentation;
class ProductOffer;
class RaraClip;

// Something that waits for the player in the inbox. Only its kinds come from the server.
class InboxMessage : public BaseOrvixRPCObject {
    CLASS(scriptable)
public:
    // Messages that the client makes itself have this id, or a lower one.
    static inline double INTERNAL_MESSAGE_BASE_ID = -700;

    explicit InboxMessage(double id = 0, Text pakUrl = nullptr, double dateSent = 0, Text messageText = nullptr,
        bool autoOpen = false, double expirationTime = 0);

    RECEIVED double id;
    RECEIVED Text pakUrl;
    RECEIVED double dateSent;
    RECEIVED Text messageText;
    // Whether the inbox opens by itself to show it.
    RECEIVED bool autoOpen;
    RECEIVED double expirationTime;

    // Its item in the list; needs its package.
    Ref<RaraClip> createRaraClip() const;
    bool isInternalMessage() const { return id <= INTERNAL_MESSAGE_BASE_ID; }
};

// A message whose claim is answered with a mini-game.
class IMiniGameInboxMessage : public Interface {
    INTERFACE()
    PROPERTY_AS(id) virtual double messageId() = 0;
};

// Owns a message of coins that the client has made, and pays it without the server.
class InternalInboxMessageHandler : public Interface {
    INTERFACE()
    virtual void processEntry(Value entry) = 0;
    virtual void claim(Ref<CoinsInboxMessage> message) = 0;
    // Once for each claim, with its result.
    PROPERTY virtual Ref<Signal<Ref<BaseOrvixRPCObject>>> claimed() = 0;
};

class RoomLoginInboxMessage : public InboxMessage {
    CLASS()
public:
    RECEIVED double roomId = 0;
};

class CoinsInboxMessage : public InboxMessage {
    CLASS()
public:
    explicit CoinsInboxMessage(double id = 0, Text pakUrl = nullptr, double dateSent = 0, Text messageText = nullptr,
        bool autoOpen = false, double expirationTime = 0, double coins = 0, double dollars = 0);

    RECEIVED double coins;
    RECEIVED double dollars;
    Ref<InternalInboxMessageHandler> internalMessageHandler;
};

class ProductOfferInboxMessage : public InboxMessage {
    CLASS()
public:
    RECEIVED Text name;
    RECEIVED Ref<List<Ref<ProductOffer>>> productOffers;
    RECEIVED Ref<MatchingSegmentation> matchingSegmentation;
};

class MiniGameInboxMessage : public InboxMessage, public virtual IMiniGameInboxMessage {
    CLASS()
public:
    double messageId() override { return id; }
};

// Coins from a campaign.
class CRMUserInboxMessage : public InboxMessage {
    CLASS()
public:
    RECEIVED double coins = 0;
    RECEIVED Text programName;
};

class FriendRequestInboxMessage : public InboxMessage {
    CLASS()
public:
    RECEIVED double requesterId = 0;
    RECEIVED Text requesterName;
    RECEIVED Text profileImageUrl;
};

class PlayerGiftInboxMessage : public InboxMessage, public virtual IMiniGameInboxMessage {
    CLASS()
public:
    RECEIVED double senderId = 0;
    RECEIVED Text senderName;
    RECEIVED Text profileImageUrl;
    RECEIVED double coins = 0;
    // It was claimed, and now offers to send a gift back.
    bool sendBackMode = false;

    double messageId() override { return id; }
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

class LuckyCardInboxMessage : public InboxMessage {
    CLASS()
public:
    RECEIVED double senderId = 0;
    RECEIVED Text senderFirstName;
    RECEIVED Text senderProfileImageUrl;
    RECEIVED Text sticker;
};
