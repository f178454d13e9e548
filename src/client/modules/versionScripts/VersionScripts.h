#pragma once

#include "runtime/Runtime.h"

class AspectJoinPoint;

// Installs the fixes that the modules bring for the program. Each is a class with a static install(), so that a module
// package can carry its own in its place.
class VersionScripts : public Object {
    CLASS()
public:
    // Of the application's version.
    static inline int Version_X = 0, Version_Y = 0, Version_Z = 0;

    static void install();
};

// ---- For all editions ----

// A server on the developer's own computer has no certificate. Everywhere else calls stay encrypted.
class RollbackRpcToHttp : public Object {
    CLASS()
public:
    static void install();
};

// Tells the server of uncaught errors, also before there are analysts to tell: of each once, and of ten in a run.
class ClientErrorsReport : public Object {
    CLASS()
public:
    static void install();

private:
    void onUncaughtError(Ref<AspectJoinPoint> point);

    Ref<List<Text>> _reported = make<List<Text>>();
};

// Only in the Mirtaz edition may calls and downloads that have no retry session repeat by themselves.
class RetryManagerDisableForNonMirtaz : public Object {
    CLASS()
public:
    static void install();
};

// A race's standings that did not come are not asked for again: the next poll is soon.
class CashRacePolling_Disable_Retries : public Object {
    CLASS()
public:
    static void install();
};

// ---- For the Mirtaz edition ----

// Tells scripts that on this device packages may be read over several frames.
class AsyncRaraPakSupport : public Object {
    CLASS()
public:
    static void enableIfSupported();
};

// Tells the analysts how many were read so until the game could be seen.
class AsyncRaraPakStats : public Object {
    CLASS()
public:
    static void install();

private:
    void report();

    int _count = 0;
};

// A team belongs to one account: with another one the application starts anew.
class ApplicationRestartScript : public Object {
    CLASS()
public:
    static void install();
};

// Bets are energy there. When the room goes, its ladder stays: that of coins would replace the bet that the device
// keeps.
class MirtazBetFix : public Object {
    CLASS()
public:
    static void install();
};

// On iOS the player is asked for the advertising id once the game can be seen.
class IdfaAttRequestPermissions : public Object {
    CLASS()
public:
    static void install();
};

// Who follows an invitation of their own is not invited.
class MirtazInviteFriendIdFix : public Object {
    CLASS()
public:
    static void install();
};

// ---- What this version of the program has no need of; module packages for older ones bring their own ----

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
