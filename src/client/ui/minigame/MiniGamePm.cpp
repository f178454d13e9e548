#include "ui/minigame/MiniGamePm.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/HashMap.h"
#include "common/utils/HashSet.h"
#include "data/minigame/MiniGameData.h"
#include "rpc/CallFailure.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "ui/minigame/PrizedMiniGamesHelper.h"

void MiniGamePm::init()
{
    instance = this;
    _claimedMiniGames = make<HashMap>();
    _claimedSessions = make<HashSet>();
    _unplayedSessions = make<HashSet>();
}

void MiniGamePm::claimPrizedMiniGame(Value source, Text sessionId,
    Function<void(Ref<MiniGameSessionClaimResponse>)> onClaimed, Function<void()> onFailed)
{
    _claimedSessions->add(sessionId);
    if (notifyAspect<"MiniGamePm.instance.claimPrizedMiniGameSession">(source, sessionId, onClaimed))
        return;
    auto call = make<OrvixRPC>(
        "miniGameFacade", "claimMiniGameSession", make<MiniGameSessionClaimRequest>(sessionId), onClaimed);
    call->addCallback({this, [this, sessionId](Ref<MiniGameSessionClaimResponse> response) {
                           _claimedMiniGames->put(sessionId, response ? response->miniGameData : nullptr);
                       }});
    alsoOnFailure(call, onFailed)->call();
}

void MiniGamePm::claimUnplayed(Ref<MiniGameSessionData> session)
{
    auto pay = [](Ref<MiniGameSessionClaimResponse> response) {
        if (auto game = response ? response->miniGameData : nullptr)
            MiniGameTaskFactory::payUnplayed(game);
    };
    if (!session || _claimedSessions->contains(session->sessionId))
        return;
    _unplayedSessions->add(session->sessionId);
    claimPrizedMiniGame(nullptr, session->sessionId, {this, pay});
}

bool MiniGamePm::isClaimedUnplayed(Text sessionId) const { return _unplayedSessions->contains(sessionId); }

Ref<MiniGameData> MiniGamePm::getMiniGameData(Text sessionId) const
{
    return _claimedMiniGames->getValue(sessionId).as<MiniGameData>();
}
