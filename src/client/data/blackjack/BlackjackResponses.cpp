/*
 * Copies the outcome of a double into the response's game data.
 */
#include "data/blackjack/BlackjackResponses.h"

void BlackjackPlayerActionResponse::noteDoubleHit()
{
    if (auto game = gameData())
        game->doubleHitApproved = status == BlackjackPlayerMoveStatus::Succeed;
}
