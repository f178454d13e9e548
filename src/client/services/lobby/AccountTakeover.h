#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponse;
class OrvixRPC;

// What all ways of linking the device to an account have in common: the server answers with a complete login, which may
// belong to another player. The application then restarts, so that nothing of the previous player remains: at once, or
// when the player has closed the popup that reports the success.
class AccountTakeover : public Object {
    CLASS()
public:
    // Limits the call to a single attempt, because the server may have paid the bonus for linking the account even if
    // its answer was lost.
    static void prepare(OrvixRPC& call);
    // Returns the time zone for the requests, in minutes east of UTC.
    static int timezoneOffset();

    // Returns whether the answer contains another player than the one with this id. Throws an error if it contains no
    // player.
    static bool isOfAnotherPlayer(Ref<ApplicationLoginResponse> response, double userId);
    // Passes the login on to all models, so that the success popup and the top bar show the new player. Leaves the
    // previous player's room. If a model fails at the login of another player, the application restarts at once.
    static void takeOver(Ref<ApplicationLoginResponse> response, bool userChanged);

    // Restarts the application for the player with this id. Returns false if the last such restart was for the same
    // player, whom the server hasn't logged in since: it wouldn't do so now.
    static bool restartFor(double userId, Text reason);
    // Called when the application has started and the server has logged in the player with this id.
    static void onFirstLogin(double userId);
    // Returns true after a change to another player, until the application restarts. Returns false if it has restarted
    // already, but the server has logged the former player in again.
    static bool hasPlayerChanged();
    // Called when the popup that reports the success has closed. Restarts the application if the login has changed the
    // player. Returns false if the player is still the same, so that the caller can continue.
    static bool restartIfPlayerChanged();

private:
    // The player for whom the application was restarted, until the server has logged that player in. NaN if there is
    // none.
    static constinit inline double _awaitedUserId = NaN;
};
