/*
 * Brings the client's balance back in line with the server's when the two may differ. A request
 * starts a single shared timer that ends in check, which asks the server, tries again later or
 * waits for a change of view. For this, isQuiet looks at open popups, the current view, the slot
 * game and the paying calls that afterFailureOf has noted. Coins the server has already paid go
 * through addPaidCoins, which either adds them or asks for the whole balance at once.
 */
#include "ui/user/BalanceCheck.h"

#include "Brand.h"
#include "GameClock.h"
#include "GameSignals.h"
#include "common/ApplicationRestartSignal.h"
#include "common/utils/TimeoutHelper.h"
#include "data/buddy/BuddyChallenge.h"
#include "data/lobby/Room.h"
#include "data/lobby/RoomLoginRequest.h"
#include "data/lobby/RoomLoginResponse.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "pm/UserPm.h"
#include "pm/buddy/SlotRoomBuddyPm.h"
#include "rpc/CallFailure.h"
#include "services/user/UserMessages.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/minigame/MiniGamePm.h"
#include "ui/rooms/IRoomManager.h"
#include "ui/rooms/SharedRoomManager.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"

constexpr int kPause = 1000, kPauseAfterFailure = 20'000;

// Calls that pay or charge, also some that have ended.
static std::vector<Weak<OrvixRPC>> payingCalls;

static void forgetPayingCalls() { payingCalls.clear(); }

static bool isPaymentUnderWay()
{
    // Drops calls that are gone, disposed or answered. The references are weak, so the list keeps
    // no call alive, and after this step each one left can be used without a null check.
    std::erase_if(payingCalls, [](auto& known) {
        auto call = known.get();
        return !call || call->isDisposed() || call->responseConnection();
    });
    // A call with a start time of -1 doesn't count yet, but stays in the list in case it starts
    // later.
    return std::ranges::any_of(payingCalls, [](auto& known) { return known.get()->callStartTime() != -1; });
}

static bool hasPlayer() { return UserPm::instance && UserPm::instance->user; }

void BalanceCheck::request() { requestIn(kPause); }

void BalanceCheck::requestIn(int milliseconds)
{
    // Shared by all requests, so a new one replaces the one waiting. Requests at 0 and 400 ms lead
    // to one check at 1400 ms, and a normal request also cuts short the long pause after a
    // failure.
    static unsigned waiting;
    TimeoutHelper::clearTimeoutById(waiting);
    waiting = TimeoutHelper::invokeLater([] { check(); }, milliseconds);
}

void BalanceCheck::atOnce()
{
    if (hasPlayer())
        askForCoins();
    if (Brand::Mirtaz->isActive())
        request();
}

// Its game goes on behind a popup, and brings the server's balance.
static bool isAtTable()
{
    auto room = SharedRoomManager::isActive() ? SharedRoomManager::instance->room() : nullptr;
    auto type = room ? room->roomType : nullptr;
    return type == RoomType::Blackjack || type == RoomType::Baccarat || type == RoomType::Roulette;
}

void BalanceCheck::addPaidCoins(double coins, bool updateVisualBalance, int balancesToldAtWin)
{
    // If the count was 4 at the win and is 5 now, a balance has come in between and may include
    // these coins. With kUnchanged nothing is compared.
    bool isOvertaken = balancesToldAtWin != kUnchanged && MiniGamePm::instance
        && MiniGamePm::instance->balancesTold() != balancesToldAtWin;
    if (!isAtTable() && !isOvertaken)
        UserPm::instance->addToUserBalance(coins, updateVisualBalance);
    else if (coins != 0)
        atOnce();
}

void BalanceCheck::askForCoins()
{
    auto question = make<GetUserBalanceRequest>();
    question->onFailure = [] { requestIn(kPauseAfterFailure); };
    GameSignals::instance->iocMessage->dispatch(question);
}

// The login to the room tells it.
void BalanceCheck::askForEnergy()
{
    // Logs in to the room just for the balances in the answer's "buddyGameData". If the game isn't
    // quiet when it arrives, they are dropped and a new request starts.
    auto question = make<SlotRoomLoginRequest>(
        SharedMap::getValue("Mirtaz.slotRoomId").toNumber(), -1, -1, false, GameClock::instance->nowTime());
    auto take = [](Ref<RoomLoginResponse> login) {
        // The player may have spun meanwhile.
        if (isQuiet())
            SlotRoomBuddyPm::instance->takeBalances(login->getAppendixValue("buddyGameData").as<BuddyGameData>());
        else
            request();
    };
    // The next spin brings it, too.
    make<OrvixRPC>("roomFacade", "loginToRoom", question, take)->ignoreErrors()->call();
}

Ref<OrvixRPC> BalanceCheck::afterFailureOf(Ref<OrvixRPC> call)
{
    // A restart ends calls without a word.
    ApplicationRestartSignal::signal()->addOnce(&forgetPayingCalls);
    payingCalls.push_back(call);
    return alsoOnFailure(call, &BalanceCheck::request);
}

static bool isAwayFromLobby()
{
    return !Brand::Mirtaz->isActive() && ApplicationGameView::currentView() != ApplicationGameView::Lobby;
}

bool BalanceCheck::isQuiet()
{
    // The server's balance may have its coins already, which the answer would add once more.
    if (isPaymentUnderWay() || BaseMessagePopup::hasOpenModalWindow() || isAwayFromLobby())
        return false;
    if (!Brand::Mirtaz->isActive())
        return true;
    auto room = SlotRoomManager::instance;
    auto state = room ? room->gameState() : nullptr;
    // Without a slot room there is no state, which counts as not quiet, so check keeps trying.
    if (!state || !state->isReadyToSpin() || SlotMachinePm::instance->isAutoSpinActive())
        return false;
    // The spin may still have prizes to show.
    auto stage = room->slotMainStage();
    return stage && stage->spinButton() && stage->spinButton()->enabled();
}

void BalanceCheck::check()
{
    // Without a player the request ends here and isn't repeated.
    if (!hasPlayer())
        return;
    // Tested apart from isQuiet, which would also say no, so that the check waits for the view to
    // change instead of trying again each second.
    if (isAwayFromLobby()) {
        GameSignals::instance->gameViewChanged->addOnce(&BalanceCheck::request);
        return;
    }
    if (!isQuiet())
        return request();
    askForCoins();
    if (Brand::Mirtaz->isActive())
        askForEnergy();
}
