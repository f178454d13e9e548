/*
 * Runs the start and the money side of a video poker room. Once the assets are loaded, it connects
 * to the signals, builds the stage, sets up the layout and adds the room to its container. A deal
 * request locks the controls, takes the bet if a new game starts and goes to the server. The
 * response updates the user's data, and the balance on display follows when all cards are
 * revealed.
 */
#include "v00/ui/videopoker/VideoPokerRoomManagerBase.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/AspectHooks.h"
#include "data/lobby/DemoHook.h"
#include "data/videopoker/VideoPokerResponses.h"
#include "pm/CoinLedger.h"
#include "pm/InsufficientFundsHelper.h"
#include "pm/UserPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/rooms/load/PakRemoteAsset.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/videopoker/VideoPokerControls.h"
#include "v00/ui/videopoker/VideoPokerGameBoard.h"
#include "v00/ui/videopoker/VideoPokerMainStage.h"
#include "v00/ui/videopoker/VideoPokerRoomPm.h"

VideoPokerRoomManagerBase::VideoPokerRoomManagerBase(Text mainClipLinkage) : _mainClipLinkage(mainClipLinkage)
{
    // Set this early because the stage and the board reach the manager through the instance while
    // they are built.
    VideoPokerRoomManager::instance = this;
}

Ref<RoomSignalsBase> VideoPokerRoomManagerBase::signalsBase() { return _signals; }
Ref<RaraClip> VideoPokerRoomManagerBase::getMainStageClip() { return _mainStage->mainRaraClip(); }
Ref<List<Ref<DemoHook>>> VideoPokerRoomManagerBase::getDemoHooks() { return make<List<Ref<DemoHook>>>(); }

Ref<RemoteAssets> VideoPokerRoomManagerBase::getRoomPakUrls()
{
    auto assets = make<RemoteAssets>();
    for (auto* name : {"main", "sounds"})
        assets->push(make<PakRemoteAsset>(getPakWithPath(name)));
    return assets;
}

void VideoPokerRoomManagerBase::initializeRoomManagerPostLoad()
{
    // Before the board listens: it shows what the player's model has already.
    _signals->dealRequest()->add(this, &VideoPokerRoomManagerBase::onDealRequest);
    _signals->dealFailedNotEnoughMoney()->add(this, &VideoPokerRoomManagerBase::onDealFailedNotEnoughMoney);
    _signals->dealResponseArrived()->add(this, &VideoPokerRoomManagerBase::onDealResponseArrived);
    _signals->allCardsRevealed()->add(this, &VideoPokerRoomManagerBase::onAllCardsRevealed);
    // A listener that returns true takes over from here, and the stage, layout and container steps
    // are all skipped.
    if (notifyAspect<"VideoPokerRoomManagerBase.initializeRoom.before">())
        return;
    initializeRoom();
    if (notifyAspect<"VideoPokerRoomManagerBase.initializeRoom.after">())
        return;
    _layoutManager->init(getMainStageClip(), _signals);
    addToRoomContainer();
}

void VideoPokerRoomManagerBase::initializeRoom()
{
    _mainStage->initFromRaraClip(GuiUtils::createClip(_mainClipLinkage));
}

void VideoPokerRoomManagerBase::onRoomDestroyed()
{
    // Another room's manager may have taken the slot by now, and its instance must stay.
    if (VideoPokerRoomManager::instance == this)
        VideoPokerRoomManager::instance = nullptr;
}

void VideoPokerRoomManagerBase::setControlsEnabled(bool enabled)
{
    _mainStage->betControlPanel()->setEnabled(enabled);
    _mainStage->dealButton()->setEnabled(enabled);
}

void VideoPokerRoomManagerBase::onDealRequest(Ref<List<int>> heldCardIndices)
{
    setControlsEnabled(false);
    // Only the first request of a game costs a bet. Later draws go straight to the server.
    if (_roomPm->shouldDeal()) {
        if (!_roomPm->isBetPossible()) {
            // No request is sent on this path, so no response could unlock the controls later.
            setControlsEnabled(true);
            _signals->dealFailedNotEnoughMoney()->dispatch();
            return;
        }
        _roomPm->placeBet();
    }
    _roomPm->sendDealRequest(roomId(), heldCardIndices);
}

void VideoPokerRoomManagerBase::onDealFailedNotEnoughMoney()
{
    InsufficientFundsHelper::showInsufficientFundsPopups("video_poker_deal", "Coins");
    _mainStage->betControlPanel()->setBetIndex(_roomPm->findIndexToFitUserBalance());
}

void VideoPokerRoomManagerBase::onDealResponseArrived(Ref<VideoPokerDealResponse> response)
{
    // A game counts once, with the response to its last draw. Earlier responses still have rounds
    // left.
    if (response->dealData && response->dealData->drawRoundsLeft == 0)
        _gamesPlayed++;
    _userPm->updateUserData(
        response->user->score, CoinLedger::balanceAfter(response->user->balance, response->user), false, false);
}

void VideoPokerRoomManagerBase::onAllCardsRevealed()
{
    CoinLedger::showOutcome();
    _userPm->updateVisualBalanceFromModel();
}
