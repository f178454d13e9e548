// Calls with which the client only reports something. Journeys find them in SampleServer::asked().

#include "sample/server/Game.h"

namespace sample {

// None of these handlers reads the request or changes the player. Their nullptr becomes a JSON
// null as the answer. They must still be defined, so that the client's reports have a handler.
CALL("clientActivityFacade.logClientActivity") { return nullptr; }
CALL("clientActivityFacade.logClientError") { return nullptr; }
CALL("clientActivityFacade.writeToGameServerLogFile") { return nullptr; }
CALL("redshiftEventFacade.logEvent") { return nullptr; }
CALL("redshiftEventFacade.logEvents") { return nullptr; }
CALL("loggingFacade.logFromClient") { return nullptr; }
CALL("loggingFacade.sendLogFile") { return nullptr; }
CALL("clientLoggingFacade.persistClientLog") { return nullptr; }
CALL("applicationAssetActivityFacade.logActivity") { return nullptr; }
CALL("adRewardFacade.reportInterstitialActivity") { return nullptr; }
CALL("userFacade.logPlayerEvent") { return nullptr; }

} // namespace sample
