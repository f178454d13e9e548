/*
 * Keeps the state that table games share: the seat, the bet level, the finished games and the
 * calls to the server. takeBetLevel() makes the player seated, which schedulePulse() requires. A
 * pulse fires once, so a subclass has to schedule the next one. destroy() ends the seat first and
 * then the calls.
 */
#include "v00/ui/table/TablePm.h"

#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/table/TableRecords.h"
#include "data/user/Economy.h"
#include "pm/CoinLedger.h"
#include "pm/UserPm.h"
#include "pm/vip/VipLevelPm.h"
#include "v00/ui/table/TableSignals.h"

void TablePm::destroy()
{
    _betAmounts = nullptr;
    _completedGameIds.clear();
    endCalls();
    // No result follows that would show the balance, and the player may go straight to another room.
    CoinLedger::showOutcome();
    // Without an unseen result, _unseenScore is -1 and the current score wins, so the score can't
    // go down here.
    if (UserPm::instance)
        UserPm::instance->updateUserData(std::max(_unseenScore, UserPm::instance->userScore()), -1, true, false);
}

void TablePm::loseSeat()
{
    cancelPulse();
    // The flag is set before the dispatch, so listeners run with isSeated() already false, and a
    // second loss isn't announced.
    if (!std::exchange(_hasLostSeat, true))
        tableSignals()->playerKickedOut()->dispatch();
}

void TablePm::takeBetLevel(Ref<List<double>> betAmounts, double betLevelId)
{
    // A null list becomes an empty one, because isSeated() takes null to mean that there is no
    // seat.
    _betAmounts = betAmounts ? betAmounts : make<List<double>>();
    _betLevelId = betLevelId;
}

void TablePm::noteLevelBeforeGame()
{
    levelNumberBeforeGame = UserPm::instance->levelNumber();
    _unseenScore = -1;
}

void TablePm::completeGame(double gameId, Ref<TablePlayerData> player)
{
    _unseenScore = player->user ? player->user->score : -1;
    VipLevelPm::instance->takeScoreOf(player->user);
    auto level = player->user ? UserPm::instance->getXpLevelForScore(player->user->score) : nullptr;
    levelNumberAfterGame = level ? level->levelNumber : levelNumberBeforeGame;
    _completedGameIds.push_back(gameId);
    _playedGames++;
}

// ---- The pulse and other calls ----

void TablePm::schedulePulse(int delayMs)
{
    cancelPulse();
    if (isSeated())
        _timeoutId = invokeLaterInRoom({this, &TablePm::onPulse}, delayMs);
}

void TablePm::onPulse()
{
    // Cleared before pulse(), which may store the next timeout here.
    _timeoutId = nullptr;
    pulse();
}

void TablePm::cancelPulse() { _timeoutId = clearTimeoutInRoom(_timeoutId); }

void TablePm::track(Ref<OrvixRPC> call)
{
    std::erase_if(_rpcCalls, [](auto& earlier) { return earlier->isDisposed(); });
    _rpcCalls.push_back(call);
}

void TablePm::endCalls()
{
    cancelPulse();
    // The list is emptied first, so that a call tracked during the loop can't disturb the
    // iteration.
    for (auto& call : std::exchange(_rpcCalls, {}))
        call->dispose();
}

bool TablePm::isChangingBetLevel() const
{
    return std::ranges::any_of(_rpcCalls, [](auto& call) {
        bool isUnderWay = !call->isDisposed() && call->callStartTime() != -1 && !call->responseConnection();
        return isUnderWay && call->method() == "changeBetLevel";
    });
}
