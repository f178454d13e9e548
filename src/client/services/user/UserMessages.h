#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class BasicUser;

// Asks the server for the player's balance. The request is dispatched as a message, and UserCommand sends it to the
// server.
class GetUserBalanceRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    // Called if the request fails. If it is null, the player is told about the failure.
    Function<void()> onFailure;
};

class GetUserBalanceResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double balance = 0;
};

// The player's new balance. Dispatched on GameSignals::updateUserBalanceRequest.
class UpdatedUserBalanceMessage : public Object {
    CLASS()
public:
    UpdatedUserBalanceMessage(double newUserBalance, bool immediate)
        : newUserBalance(newUserBalance), immediate(immediate)
    {
    }

    const double newUserBalance;
    // Whether the displayed balance changes at once.
    const bool immediate;
};

// Contains the player's new score and balance, which the player's model stores but doesn't show yet.
class UpdateBasicUserMessage : public Object {
    CLASS()
public:
    explicit UpdateBasicUserMessage(Ref<BasicUser> user) : user(std::move(user)) {}

    const Ref<BasicUser> user;
};

class PlayerProfileRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit PlayerProfileRequest(double userId = 0, double clubId = 0, Ref<SignalBase> completeSignal = nullptr)
        : userId(userId), clubId(clubId), completeSignal(std::move(completeSignal))
    {
    }

    SENT double userId, clubId;
    Ref<SignalBase> completeSignal;
};

class PlayerProfileStatistics : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double spinsCount = 0, totalWins = 0, biggestWin = 0;
    RECEIVED int likesCount = 0;
};

class UpdateEmailRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit UpdateEmailRequest(Text email = "") : email(std::move(email)) {}

    SENT Text email;
};

class UpdatePlayerNameRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit UpdatePlayerNameRequest(Text playerName = "") : playerName(std::move(playerName)) {}

    SENT Text playerName;
};

class UpdateStatusLineRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit UpdateStatusLineRequest(Text statusLine = "") : statusLine(std::move(statusLine)) {}

    SENT Text statusLine;
};
