#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class InboxMessage;
class MiniGameData;

class InboxMessageClaimRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit InboxMessageClaimRequest(double id = 0) : id(id) {}

    SENT double id;
};

class InboxMessageClaimResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit InboxMessageClaimResponse(double id = 0) : id(id) {}

    RECEIVED double id;
    // The reason why the player can't claim the content of the message, or null if the claim has succeeded.
    RECEIVED Text inboxClaimError;
};

class CoinsInboxMessageClaimResponse : public InboxMessageClaimResponse {
    CLASS()
public:
    explicit CoinsInboxMessageClaimResponse(double id = 0, double coins = 0)
        : InboxMessageClaimResponse(id), coins(coins)
    {
    }

    RECEIVED double coins;
};

class MiniGameInboxMessageClaimResponse : public InboxMessageClaimResponse {
    CLASS()
public:
    // The mini-game that the player gets. Null if this version of the application doesn't know it.
    RECEIVED Ref<MiniGameData> miniGameData;
};

class DeleteInboxMessageRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit DeleteInboxMessageRequest(double id = 0) : id(id) {}

    SENT double id;
};

class InboxRefreshRequest : public BaseOrvixRPCObject {
    CLASS()
};

class InboxRefreshResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<InboxMessage>>> messages;
};
