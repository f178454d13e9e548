/*
 * Collects the mini-games that a spin response contains, and claims those that were won in other
 * mini-games. Games from spins wait in a list until onStarted() removes them or the task from
 * createUnstartedGamesTask() takes them out. Claimed games are stored by session id when the
 * server's answer arrives. The sets of session ids are filled earlier, when the claim is made,
 * which keeps claimUnplayed() from claiming a session again.
 */
#include "ui/minigame/MiniGamePm.h"

#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HashMap.h"
#include "common/utils/HashSet.h"
#include "common/utils/ListSearch.h"
#include "data/challenge/ChallengeData.h"
#include "data/lingojackpot/LingoJackpotData.h"
#include "data/minigame/MiniGameData.h"
#include "data/playerjourney/PlayerJourneyActivityData.h"
#include "data/slot/SpinResponse.h"
#include "pm/challenge/SlotRoomChallengePm.h"
#include "rpc/CallFailure.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "ui/minigame/PrizedMiniGamesHelper.h"

void MiniGamePm::init()
{
    instance = this;
    _claimedMiniGames = make<HashMap>();
    _claimedSessions = make<HashSet>();
    _unplayedSessions = make<HashSet>();
}

// ---- Won in a spin ----

static std::vector<Ref<MiniGameData>> gamesWonIn(SpinResponse& response)
{
    std::vector<Ref<MiniGameData>> games;
    for (auto& challenge : presentIn(SlotRoomChallengePm::challengesIn(response)))
        std::ranges::copy(challenge->miniGamesWonNow(), std::back_inserter(games));
    for (auto& jackpot : presentIn(response.lingoJackpots))
        if (jackpot->hasBeenWon())
            games.push_back(jackpot->miniGameData);
    for (auto& reward :
        presentIn(response.fireJackpotSpinData ? response.fireJackpotSpinData->winningRewards : nullptr))
        if (auto miniGame = as<MiniGameFireJackpotRewardData>(reward))
            games.push_back(miniGame->miniGameData);
    for (auto& activity : presentIn(response.playerJourneyActivities))
        if (auto gift = as<PlayerJourneyMiniGameActivityData>(activity))
            games.push_back(gift->miniGameData);
    // A source can name a win without carrying a game: a won jackpot whose miniGameData is null
    // has added a null above. Callers get real games only.
    std::erase(games, nullptr);
    return games;
}

void MiniGamePm::onSpinResponse(Ref<SpinResponse> response)
{
    for (auto& game : gamesWonIn(*response))
        _unstartedGames->push(game);
}

void MiniGamePm::onStarted(Ref<MiniGameData> game)
{
    // Static and tolerant of a missing instance, so games can also start when the context doesn't
    // exist.
    if (instance)
        instance->_unstartedGames->remove(game);
}

Ref<ITask> MiniGamePm::createUnstartedGamesTask()
{
    auto tasks = make<TaskSequence>("MiniGamePm.unstartedGames");
    tasks->setSkipsFailures(true);
    // Each game is taken out of the list when its turn comes, not when the sequence is built. If
    // two sequences hold the same game, the first to reach it plays it, and the other gets a task
    // that does nothing.
    for (auto game : _unstartedGames)
        tasks->appendAsyncTask({this, [this, game]() -> Ref<ITask> {
                                    // Another such task may have started the game meanwhile.
                                    if (!_unstartedGames->remove(game))
                                        return make<NoOpTask>();
                                    return MiniGameTaskFactory::createMiniGamePopupOrTask("BackToLobby", game);
                                }});
    return tasks;
}

// ---- Won in another mini-game ----

void MiniGamePm::claimPrizedMiniGame(Value source, Text sessionId,
    Function<void(Ref<MiniGameSessionClaimResponse>)> onClaimed, Function<void()> onFailed)
{
    // Recorded before a script can take over, so claimUnplayed() skips the session in that case
    // too. The script then has to call onClaimed itself, and nothing is stored for
    // getMiniGameData() here.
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
    // Marked before the claim is made, so isClaimedUnplayed() is already true while the answer is
    // pending.
    _unplayedSessions->add(session->sessionId);
    claimPrizedMiniGame(nullptr, session->sessionId, {this, pay});
}

bool MiniGamePm::isClaimedUnplayed(Text sessionId) const { return _unplayedSessions->contains(sessionId); }

Ref<MiniGameData> MiniGamePm::getMiniGameData(Text sessionId) const
{
    // Also null while the answer is pending, or if the answer contained no game.
    return _claimedMiniGames->getValue(sessionId).as<MiniGameData>();
}
