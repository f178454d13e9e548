#pragma once

#include "runtime/Runtime.h"

class AspectJoinPoint;

// Installs fixes for the program. Each fix is a class with a static install(), which a script can replace.
class VersionScripts : public Object {
    CLASS()
public:
    // The three parts of the application's version, such as 3.6.2.
    static inline int Version_X = 0, Version_Y = 0, Version_Z = 0;

    static void install();
};

// ---- For all editions ----

// Sends calls to a server on the developer's own computer without encryption, because it has no certificate. All other
// calls stay encrypted.
class RollbackRpcToHttp : public Object {
    CLASS()
public:
    static void install();
};

// Reports uncaught errors to the server. Each error is reported once, and no more than ten in a run.
class ClientErrorsReport : public Object {
    CLASS()
public:
    static void install();

private:
    void onUncaughtError(Ref<AspectJoinPoint> point);

    Ref<List<Text>> _reported = make<List<Text>>();
};

// Outside the Mirtaz edition, prevents calls and downloads that belong to no RetrySession from being repeated
// automatically.
class RetryManagerDisableForNonMirtaz : public Object {
    CLASS()
public:
    static void install();
};

// Prevents retries of requests for the standings of a cash race, because the next request follows soon anyway.
class CashRacePolling_Disable_Retries : public Object {
    CLASS()
public:
    static void install();
};

// ---- For the Mirtaz edition ----

// Tells scripts that packages can be read over several frames on this device.
class AsyncRaraPakSupport : public Object {
    CLASS()
public:
    static void enableIfSupported();
};

// Reports how many packages were read over several frames until the game became visible.
class AsyncRaraPakStats : public Object {
    CLASS()
public:
    static void install();

private:
    void report();

    int _count = 0;
};

// Restarts the application when the player connects with another account, because the buddy team, the player's
// characters in the Mirtaz edition, belongs to one account.
class ApplicationRestartScript : public Object {
    CLASS()
public:
    static void install();
};

// Keeps the list of possible bets when a room closes. Bets are made with energy in the Mirtaz edition, and returning to
// the list of bets in coins would overwrite the bet that is saved on the device.
class MirtazBetFix : public Object {
    CLASS()
public:
    static void install();
};

// On iOS, asks for permission to use the advertising id when the game has become visible.
class IdfaAttRequestPermissions : public Object {
    CLASS()
public:
    static void install();
};

// Removes the inviter from the login request if players follow their own invitation.
class MirtazInviteFriendIdFix : public Object {
    CLASS()
public:
    static void install();
};

// ---- Fixes that this version doesn't need; module packages for older versions contain their own ----

class ProductOfferViewCurrencyFix : public Object {
    CLASS()
public:
    static void install() {}
};

class PlayerGiftInboxMessageEntry_AddLabel : public Object {
    CLASS()
public:
    static void install() {}
};

class FireJackpotLazyIndicatorLoadingFix : public Object {
    CLASS()
public:
    static void install() {}
};
