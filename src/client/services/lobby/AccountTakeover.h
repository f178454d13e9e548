#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponse;
class OrvixRPC;

// What all ways of linking the device to an account have in common: the server answers with a whole login, which may
// be that of another player.
class AccountTakeover : public Object {
    CLASS()
public:
    // The call is attempted only once. Without an answer, its bonus may have been paid.
    static void prepare(OrvixRPC& call);
    // For the requests. In minutes east of UTC.
    static int timezoneOffset();

    // Whether it is not that of the player who asked. An answer without a player is an error.
    static bool isOfAnotherPlayer(Ref<ApplicationLoginResponse> response, double userId);
    // Hands it to all models, as a further login. If one fails at that of another player, the application starts anew.
    static void takeOver(Ref<ApplicationLoginResponse> response, bool userChanged);
    // The open room, or the one that still loads, was the other player's.
    static void leaveRoom();
};
