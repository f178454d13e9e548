/*
 * Sends the acknowledgement to the server without a callback, so no message follows from here.
 */
#include "services/starjackpot/RaraJackpotCommand.h"

#include "data/starjackpot/RaraJackpotData.h"
#include "rpc/OrvixRPC.h"

void RaraJackpotCommand::onEndedTournamentAcknowledgeRequest(Ref<EndedRaraJackpotAcknowledgeRequest> request)
{
    make<OrvixRPC>("raraJackpotFacade", "acknowledgeEndedJackpot", request)->call();
}
