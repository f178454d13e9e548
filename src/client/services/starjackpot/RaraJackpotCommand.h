#pragma once

#include "runtime/Runtime.h"

class EndedRaraJackpotAcknowledgeRequest;

// Tells the server that the player has seen the result of a rara jackpot, for which players collect stars.
class RaraJackpotCommand : public Object {
    CLASS()
public:
    HANDLES void onEndedTournamentAcknowledgeRequest(Ref<EndedRaraJackpotAcknowledgeRequest> request);
};
