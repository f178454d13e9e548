#include "ui/minigame/MiniGamePm.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/HashMap.h"
#include "common/utils/HashSet.h"
#include "common/utils/ListSearch.h"
#include "data/minigame/MiniGameData.h"
#include "rpc/CallFailure.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/MiniGameTaskFactory.h"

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

// ---- PrizedMiniGamesHelper ----

Ref<PrizedMiniGamesHelper> PrizedMiniGamesHelper::createTaskForPrizes(
    Ref<List<Ref<MiniGameSessionData>>> sessions, Ref<RaraClip> view)
{
    auto task = make<PrizedMiniGamesHelper>();
    task->_sessions = presentIn(sessions);
    task->_view = view;
    return task;
}

Ref<PrizedMiniGamesHelper> PrizedMiniGamesHelper::createTaskForPrize(
    Ref<MiniGameSessionData> session, Ref<RaraClip> view)
{
    return createTaskForPrizes(make<List<Ref<MiniGameSessionData>>>(std::vector{session}), view);
}

void PrizedMiniGamesHelper::claimNext()
{
    if (_isCancelled || !MiniGamePm::instance)
        return;
    // The game that has won them may be closing, which claims the rest.
    while (_next < _sessions.size() && MiniGamePm::instance->isClaimedUnplayed(_sessions[_next]->sessionId))
        ++_next;
    if (_next == _sessions.size())
        return dispatchComplete();
    MiniGamePm::instance->claimPrizedMiniGame(Ref(this), _sessions[_next++]->sessionId,
        {this, &PrizedMiniGamesHelper::play}, {this, &PrizedMiniGamesHelper::claimNext});
}

void PrizedMiniGamesHelper::play(Ref<MiniGameSessionClaimResponse> response)
{
    Ref<ITask> task;
    if (auto game = response ? response->miniGameData : nullptr) {
        if (!_firstMiniGameData)
            _firstMiniGameData = game;
        turn([&] { task = MiniGameTaskFactory::createMiniGamePopupOrTask("PrizedMiniGamesHelper", game, _view); });
    }
    if (!task)
        return claimNext();
    task->getCompleteSignal()->addOnce({this, &PrizedMiniGamesHelper::claimNext});
    task->execute();
}
