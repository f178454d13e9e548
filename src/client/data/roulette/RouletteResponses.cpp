/*
 * Treats every status but Succeed as a rejection, and throws without a status.
 */
#include "data/roulette/RouletteResponses.h"

bool RouletteUpdateBetsResponse::isPlayerBetsRejected() const
{
    if (!betStatus)
        throw Error("Unknown RouletteBetStatus null");
    return betStatus != RouletteBetStatus::Succeed;
}
