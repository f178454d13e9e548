/*
 * Reads score and balance from the login's user, which must not be null. The header only declares
 * BasicUser, so these bodies need User.h.
 */
#include "data/videopoker/VideoPokerResponses.h"

#include "data/user/User.h"

double VideoPokerRoomLoginResponse::userScore() const { return user->score; }
double VideoPokerRoomLoginResponse::userBalance() const { return user->balance; }
