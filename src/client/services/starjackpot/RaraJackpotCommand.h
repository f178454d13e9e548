#pragma once

#include "runtime/Runtime.h"

class EndedRaraJackpotAcknowledgeRequest;

// Tells the server that the player has seen how a rara jackpot ended.
class RaraJackpotCommand : public Object {
    CLASS()
public:
    HANDLES void onEndedTournamentAcknowledgeRequest(Ref<EndedRaraJackpotAcknowledgeRequest> request);
};
