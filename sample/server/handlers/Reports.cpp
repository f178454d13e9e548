// What the client only tells. A journey finds it in SampleServer::asked().

#include "sample/server/Game.h"

namespace sample {

CALL("clientActivityFacade.logClientActivity") { return nullptr; }
CALL("clientActivityFacade.logClientError") { return nullptr; }
CALL("clientActivityFacade.writeToGameServerLogFile") { return nullptr; }
CALL("redshiftEventFacade.logEvent") { return nullptr; }
CALL("userFacade.logPlayerEvent") { return nullptr; }

} // namespace sample
