#include "sample/server/Game.h"

namespace sample {

// The answers are in the order of the requests.
PAYING_CALL("dataPollingFacade.pollData")
{
    Json responses = Json::array();
    for (auto& one : request.at("requests"))
        responses.push_back(game.call("poll " + one.at("$").get<std::string>(), one));
    return game.share("polls", wire("183", {{"responses", responses}}));
}

} // namespace sample
