// The jackpot that all players of a room fill with stars.

#include "sample/server/Game.h"

namespace sample {

POLL("365") { return wire("366", {{"jackpotDefinitions", Json::array()}}); }

} // namespace sample
