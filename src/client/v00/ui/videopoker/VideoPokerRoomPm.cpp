/*
 * Keeps the player's balance, experience and level in step with a video poker game that the server
 * decides. The login fills the state that the bets and deals rely on, so it must have succeeded
 * before any of them is used. A request's answer passes through onDealResponse and, after a
 * minimum wait, showResult. A failed request leads to a second question about the state of the
 * game. Depending on that answer, the request either counts as answered after all, or takeBackDeal
 * undoes what was booked in advance.
 */
#include "v00/ui/videopoker/VideoPokerRoomPm.h"

#include "GameClock.h"
#include "com/kelvark/CoreUtils.h"
#include "common/retry/RetryManager.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/user/Economy.h"
#include "data/videopoker/VideoPokerDealRequest.h"
#include "data/videopoker/VideoPokerResponses.h"
#include "data/videopoker/VideoPokerRoomLoginRequest.h"
#include "pm/CoinLedger.h"
#include "pm/UserPm.h"
#include "pm/XpPromotionPm.h"
#include "pm/vip/VipLevelPm.h"
#include "rpc/OrvixRPC.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/ApplicationPm.h"
#include "ui/lobby/UnseenAnswer.h"

static constexpr double kCoinsForExperiencePoint = 10;
static constexpr const char* kDeal = "videoPokerFacade.deal";

void VideoPokerRoomPm::destroy()
{
    // After a failed deal, the last call has only asked for the state of the game.
    auto take = [](Value answer) {
        if (auto response = answer.as<VideoPokerDealResponse>())
            takeUnseen(response->user);
    };
    // The late answer is handed to UserPm::instance instead of this object, because the room's
    // model ends here.
    if (auto call = std::exchange(_call, nullptr); call && !call->isDisposed())
        receiveUnseen(call, {UserPm::instance, take});
    // _userPm is still null if the room is left before its login has succeeded.
    if (_userPm && ApplicationGameView::currentView() == ApplicationGameView::BackToLobby) {
        CoinLedger::showOutcome();
        // If the last deal wasn't answered, it may never have reached the server.
        _userPm->updateUserData(_userPm->userScore() - _localExperience, -1, true, false);
        // Nobody may have heard what the last cards have won, or that they were dealt at all.
        _userPm->updateUserBalanceFromServer();
    }
    instance = nullptr;
    _userPm = nullptr;
}

void VideoPokerRoomPm::onRoomLoginResponse(Ref<VideoPokerRoomLoginResponse> response)
{
    // An empty list of bets is refused too, because the highest index would be -1 in
    // findInitialBetIndex.
    const char* missing = !response->dealData                      ? "dealData"
        : !response->user                                          ? "user"
        : !response->betAmounts || response->betAmounts->isEmpty() ? "betAmounts"
                                                                   : nullptr;
    if (missing)
        throw Error(Text("The login to a video poker room came without \"") + missing + "\"");

    _loginResponse = response;
    _xpPromotionPm = XpPromotionPm::instance;
    _betAmounts = response->betAmounts;
    // The binary search in firstIndexOfAtLeast needs ascending amounts.
    _betAmounts->sort(std::less());
    // If draws are left, the player has come back to an unfinished game, and the next request
    // continues it.
    _shouldDeal = response->drawRoundsLeft() == 0;
    _payTableEntries = response->payTableEntries;
    _userPm = UserPm::instance;
    // Equal numbers make isLevelAdvancedOnLastSpin return false until a deal changes one of them.
    _levelNumberBeforeSpin = _levelNumberAfterSpin = _userPm->levelNumber();
    _userPm->updateUserData(
        response->userScore(), CoinLedger::balanceAfter(response->userBalance(), response), true, true);
    // This comes last because it reads the sorted bets, _shouldDeal and the balance that was just
    // updated.
    _initialBetIndex = findInitialBetIndex();
}

int VideoPokerRoomPm::resultHandCount() const { return _loginResponse->resultHandCount; }

// ---- The bet ----

int VideoPokerRoomPm::firstIndexOfAtLeast(double amount) const
{
    // With bets of 10, 20 and 50, an amount of 20 gives index 1, 21 gives 2, and 51 gives 3, which
    // is past the end. Callers must bring that last case back into the range.
    auto& amounts = _betAmounts->items();
    return int(std::ranges::lower_bound(amounts, amount) - amounts.begin());
}

int VideoPokerRoomPm::findInitialBetIndex() const
{
    double amount = _loginResponse->lastBet();
    // An unfinished game keeps its last bet. Otherwise the bet follows the balance: 1000 coins
    // with a factor of 0.03 give 30, and so the bet of 50 among 10, 20 and 50.
    if (_shouldDeal || amount <= 0) {
        auto definition = ApplicationPm::instance->applicationLoginResponse()->totalBetDefinition;
        if (!definition || definition->factorOfBalance <= 0)
            return 0;
        amount = _userPm->userBalanceModel() * definition->factorOfBalance;
    }
    return std::min(firstIndexOfAtLeast(amount), _betAmounts->size() - 1);
}

int VideoPokerRoomPm::findIndexToFitUserBalance() const
{
    // With bets of 10, 20 and 50, a balance of 60 gives 3 - 1 = 2. A balance of 5 gives -1, which
    // is raised to 0, so the caller still has to ask isBetPossible.
    return std::max(firstIndexOfAtLeast(_userPm->userBalanceModel()) - 1, 0);
}

bool VideoPokerRoomPm::isBetPossible() const { return _userPm->userBalanceModel() >= _currentTotalBet; }

// The stake is booked under the same key with which takeBackDeal gives it back.
void VideoPokerRoomPm::placeBet() { CoinLedger::stake(_currentTotalBet, kDeal); }

// ---- Deals and draws ----

void VideoPokerRoomPm::sendDealRequest(double roomId, Ref<List<int>> heldCardIndices)
{
    // Taking the tester's hand also clears it, so it goes out with one request only.
    auto request = make<VideoPokerDealRequest>(
        roomId, heldCardIndices, _currentTotalBet, std::exchange(VideoPokerHookHolder::hand, nullptr));
    _roomId = roomId;
    // This must be set before the call, which can fail before it returns. takeBackDeal does
    // nothing while this is false.
    _isDealing = true;
    // Also for a draw, because the level that the deal has completed was celebrated before it.
    _levelNumberBeforeSpin = _userPm->levelNumber();
    // A draw costs nothing, but the player must not see its win yet.
    CoinLedger::stake(0, kDeal);
    // If the call fails at once, addExperience hasn't run, and takeBackDeal must find no points to
    // subtract.
    _localExperience = 0;
    dealRequestSendingTime = CoreUtils::getTimer2();
    // The server knows a repeated request, and so no deal is taken for a draw, nor paid for twice.
    _call = make<OrvixRPC>(
        "videoPokerFacade", "deal", request, OrvixRPC::Callback(this, &VideoPokerRoomPm::onDealResponse));
    _call->withRetries(RetryType::Prompt)
        ->onCancel({this, &VideoPokerRoomPm::onDealFailed})
        ->onError({this,
            [this] {
                onDealFailed();
                // The player is told as of any failed call.
                return false;
            }})
        ->call();
    // Without a network it has failed by now.
    if (!_isDealing)
        return;
    signals->dealRequestSent()->dispatchInTurns();
    // _shouldDeal still describes the request just sent, because it changes only in showResult.
    if (_shouldDeal)
        addExperience();
}

void VideoPokerRoomPm::addExperience()
{
    auto promotion = _xpPromotionPm ? _xpPromotionPm->xpPromotion() : nullptr;
    // The points are rounded up before the promotion counts: a bet of 25 gives 2.5, so 3 points,
    // and 6 with a factor of 2.
    _localExperience =
        toInt32(std::ceil(_currentTotalBet / kCoinsForExperiencePoint) * (promotion ? promotion->factor() : 1));
    _userPm->updateUserData(_userPm->userScore() + _localExperience, -1, false, false);
    // The level is read again after the score has changed, because the next line compares it with
    // the level before the deal.
    _levelNumberAfterSpin = _userPm->levelNumber();
    _userPm->updateVisualUserScore(isLevelAdvancedOnLastSpin(), true);
}

void VideoPokerRoomPm::onDealResponse(Ref<VideoPokerDealResponse> response)
{
    if (!response->dealData || !response->dealData->getMainHand() || !response->user)
        throw Error("The answer to a deal came without a hand, or without the player");
    _dealResponse = response;
    // The score now comes from the server's answer, so destroy must not subtract the local points
    // any more.
    _localExperience = 0;
    VipLevelPm::instance->takeScoreOf(response->user);
    _levelNumberAfterSpin = _userPm->levelNumber();
    // An answer after 200 ms waits another 300 ms. One after 700 ms gives -200, which becomes 0
    // below.
    int wait = MINIMUM_TIME_BEFORE_SHOWING_RESULT - (CoreUtils::getTimer2() - dealRequestSendingTime);
    invokeLaterInRoom({this, &VideoPokerRoomPm::showResult}, std::max(wait, 0));
}

void VideoPokerRoomPm::showResult()
{
    // Both fields change before the signal, so that its listeners already see the state after this
    // request.
    _isDealing = false;
    _shouldDeal = _dealResponse->dealData->drawRoundsLeft == 0;
    signals->dealResponseArrived()->dispatch(_dealResponse);
}

// Only the server knows whether it has dealt, and it tells who comes into the room.
void VideoPokerRoomPm::onDealFailed()
{
    auto question = make<VideoPokerRoomLoginRequest>(toInt32(_roomId), GameClock::instance->nowTime());
    _call = make<OrvixRPC>(
        "videoPokerFacade", "loginToRoom", question, OrvixRPC::Callback(this, &VideoPokerRoomPm::onGameFound));
    // If this question fails as well, the request is treated as never dealt.
    _call->onFailure({this, &VideoPokerRoomPm::takeBackDeal})->call();
}

void VideoPokerRoomPm::onGameFound(Ref<VideoPokerRoomLoginResponse> found)
{
    // Before the first answer in this room, the game on the screen is the one from the login.
    auto shown = _dealResponse ? _dealResponse->dealData : _loginResponse->dealData;
    // A deal or draw changes the number of draws left. If the screen shows 1 and the server also
    // says 1, the draw never happened. If the server says 0, it did, and its cards are shown.
    if (found->drawRoundsLeft() == shown->drawRoundsLeft)
        return takeBackDeal();
    // The found game is passed on as an ordinary answer, so it takes the same path to the screen.
    auto response = make<VideoPokerDealResponse>();
    response->dealData = found->dealData;
    response->user = found->user;
    onDealResponse(response);
}

void VideoPokerRoomPm::takeBackDeal()
{
    // The exchange lets each request be undone at most once, and not after its result was shown.
    if (!std::exchange(_isDealing, false))
        return;
    CoinLedger::showOutcome();
    CoinLedger::takeBackStake(kDeal);
    // Only a new deal has added experience. A draw has nothing to subtract.
    if (_shouldDeal) {
        _userPm->updateUserData(_userPm->userScore() - _localExperience, -1, true, true);
        _levelNumberAfterSpin = _userPm->levelNumber();
    }
    signals->dealFailed()->dispatch();
}
