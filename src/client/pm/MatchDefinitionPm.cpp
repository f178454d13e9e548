/*
 * Keeps the match definitions of the latest login and finds one by its id. A login without match
 * data sets the list to null, so definitions of an earlier login don't survive.
 */
#include "pm/MatchDefinitionPm.h"

#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"

void MatchDefinitionPm::onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message)
{
    auto sent = message->response()->appLoginMatchData;
    _matchDefinitions = sent ? sent->matchDefinitions : nullptr;
}

Ref<MatchDefinition> MatchDefinitionPm::getMatchDefinition(double matchDefinitionId)
{
    return firstIn(_matchDefinitions, [&](const MatchDefinition& one) { return one.id == matchDefinitionId; });
}
