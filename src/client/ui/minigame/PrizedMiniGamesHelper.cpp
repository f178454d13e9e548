/*
 * Plays the won mini-games one at a time: claimNext() claims a session and play() runs the game
 * that comes back, and both lead back to claimNext() until _next reaches the end of _sessions,
 * which completes the task.
 */
#include "ui/minigame/PrizedMiniGamesHelper.h"

#include "common/utils/ListSearch.h"
#include "data/minigame/MiniGameData.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/MiniGamePm.h"
#include "ui/minigame/MiniGameTaskFactory.h"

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
    // Skip sessions that were claimed when the game that awarded them was closed.
    while (_next < _sessions.size() && MiniGamePm::instance->isClaimedUnplayed(_sessions[_next]->sessionId))
        ++_next;
    if (_next == _sessions.size())
        return dispatchComplete();
    // _next moves on before the answer arrives, so a session whose claim fails is passed over and
    // not tried again.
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
    // A game that this client can't play completes at once, so the listener has to be in place
    // before execute().
    task->getCompleteSignal()->addOnce(this, &PrizedMiniGamesHelper::claimNext);
    task->execute();
}
