/*
 * Carries a move from a bonus game's model to the server and the outcome back. deal() and gamble()
 * dispatch their request as a message for the command, while endGame() calls the command directly.
 * The command turns the outcome into a message too, either the answer or a BonusGameFailedMessage.
 * The model then stores the new game in the room's state and finishes in takeAnswer(). From the
 * move until then, _isWaiting blocks further moves.
 */
#include "v00/ui/slot/bonusGames/BonusGameModels.h"

#include "common/retry/RetryManager.h"
#include "data/user/User.h"
#include "pm/CoinLedger.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"
#include "v00/data/slot/bonusGames/DoubleOrNothingGame.h"
#include "v00/data/slot/bonusGames/JacksOrBetterGame.h"
#include "v00/data/slot/rooms/MachineRoomStates.h"
#include "v00/ui/slot/SlotMachinePm.h"

void BonusGameCommand::send(Text facade, Text method, Ref<OrvixRPCObject> request, Ref<Class> answerClass)
{
    // Every outcome has to produce a message, or the model would go on waiting and refuse all
    // further moves.
    Function<void()> fail{this, [this] { dispatchMessage(make<BonusGameFailedMessage>()); }};
    _call = make<OrvixRPC>(facade, method, request);
    _call
        ->addCallback({this,
            [this, answerClass, fail](Value answer) {
                // An empty answer or one of another class counts as a failure, so handlers only
                // get the type they expect.
                auto object = answer.as<Object>();
                object && object->classOf().isA(*answerClass.get()) ? dispatchMessage(object) : fail();
            }})
        ->onFailure(fail)
        ->withRetries(RetryType::Prompt)
        ->call();
}

// Drops the call, so that the player isn't asked to repeat a move after leaving the room.
void BonusGameCommand::destroy()
{
    if (auto call = std::exchange(_call, nullptr); call && !call->isDisposed())
        call->dispose();
}

void JacksOrBetterGameCommand::onDealRequest(Ref<JacksOrBetteDealRequest> request)
{
    send("jacksOrBetterFacade", "deal", request, JacksOrBetteDealResponse::record().ref());
}

void DoubleOrNothingGameCommand::onGambleRequest(Ref<DoubleOrNothingGambleRequest> request)
{
    send("doubleOrNothingFacade", "gamble", request, DoubleOrNothingResponse::record().ref());
}

void DoubleOrNothingGameCommand::endGame(double roomId, double gameId)
{
    send("doubleOrNothingFacade", "endGame", make<DoubleOrNothingEndGameRequest>(roomId, gameId),
        DoubleOrNothingResponse::record().ref());
}

void BonusGamePm::takeAnswer(Ref<BasicUser> player)
{
    // A failed move passes null and leaves the balance alone.
    if (player)
        CoinLedger::takeBalance(player->balance, player, CoinLedger::Show::Later);
    // The flag is cleared before the dispatch, so a listener can make the next move right away. If
    // no move was waiting, listeners aren't told.
    if (std::exchange(_isWaiting, false))
        answered->dispatch();
}

static Ref<HarvaleRoomState> stateOf(const Ref<SlotMachinePm>& model)
{
    // Null if the room's state is of another class, which the callers check for.
    return as<HarvaleRoomState>(model->roomState());
}

Ref<JacksOrBetterGame> JacksOrBetteGamePm::game() { return stateOf(slotPm) ? stateOf(slotPm)->bonusGame : nullptr; }

void JacksOrBetteGamePm::deal(Ref<List<int>> heldCards)
{
    // Tests and sets the flag in one step: the first call finds false and sends, a second one
    // before the answer finds true and does nothing.
    if (!std::exchange(_isWaiting, true))
        dispatchMessage(make<JacksOrBetteDealRequest>(heldCards, slotPm->roomId()));
}

void JacksOrBetteGamePm::onDealResponse(Ref<JacksOrBetteDealResponse> response)
{
    // The game is stored before takeAnswer() tells the listeners, so they already find the new one
    // in game(). A response without a game keeps the old one but still ends the waiting.
    if (response->game && stateOf(slotPm))
        stateOf(slotPm)->bonusGame = response->game;
    takeAnswer(response->basicUser);
}

Ref<DoubleOrNothingGame> DoubleOrNothingGamePm::game()
{
    return stateOf(slotPm) ? stateOf(slotPm)->doubleOrNothingGame : nullptr;
}

void DoubleOrNothingGamePm::gamble(bool onOptionA)
{
    // Requires a current game, because its id goes into the request. The same holds for endGame().
    if (!std::exchange(_isWaiting, true))
        dispatchMessage(make<DoubleOrNothingGambleRequest>(slotPm->roomId(), game()->id, onOptionA));
}

void DoubleOrNothingGamePm::endGame()
{
    if (!std::exchange(_isWaiting, true))
        command->endGame(slotPm->roomId(), game()->id);
}

void DoubleOrNothingGamePm::onResponse(Ref<DoubleOrNothingResponse> response)
{
    if (response->game && stateOf(slotPm))
        stateOf(slotPm)->doubleOrNothingGame = response->game;
    takeAnswer(response->basicUser);
}
