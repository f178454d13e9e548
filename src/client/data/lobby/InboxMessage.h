#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class CoinsInboxMessage;
class MatchingSegmentation;
class ProductOffer;
class RaraClip;

// A message in the player's inbox. The server only sends objects of the derived classes.
class InboxMessage : public BaseOrvixRPCObject {
    CLASS(scriptable)
public:
    // Messages that the client itself has created have this id or a lower one.
    static inline double INTERNAL_MESSAGE_BASE_ID = -700;

    explicit InboxMessage(double id = 0, Text pakUrl = nullptr, double dateSent = 0, Text messageText = nullptr,
        bool autoOpen = false, double expirationTime = 0);

    RECEIVED double id;
    RECEIVED Text pakUrl;
    RECEIVED double dateSent;
    RECEIVED Text messageText;
    // Whether the inbox opens automatically to show this message.
    RECEIVED bool autoOpen;
    RECEIVED double expirationTime;

    // Creates the message's entry in the list. Throws an error if the package is not loaded.
    Ref<RaraClip> createRaraClip() const;
    bool isInternalMessage() const { return id <= INTERNAL_MESSAGE_BASE_ID; }
};

// A message that starts a mini-game when the player claims it.
class IMiniGameInboxMessage : public Interface {
    INTERFACE()
    PROPERTY_AS(id) virtual double messageId() = 0;
};

// Pays the coins of a message that the client itself has created. The server is not involved. A script's object only
// needs members with these names.
class InternalInboxMessageHandler : public Interface {
    INTERFACE()
    virtual void processEntry(Value entry) = 0;
    virtual void claim(Ref<CoinsInboxMessage> message) = 0;
    // Dispatched once for each claim, with the result.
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
    // An InternalInboxMessageHandler, or a script's object that works like one.
    Ref<Object> internalMessageHandler;
    // Calls this function of the handler.
    UNLISTED void callHandler(Text function, Value argument) const;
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

// A gift of coins from a marketing campaign.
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
    // Whether the player has already claimed the gift and can now send one back.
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
