/*
 * Compares an id with that of the current player, and answers false while no player is loaded.
 */
#include "data/user/SignedInUser.h"

#include "pm/UserPm.h"

bool isSignedIn(double userId)
{
    return UserPm::instance && UserPm::instance->user && UserPm::instance->user->id == userId;
}
