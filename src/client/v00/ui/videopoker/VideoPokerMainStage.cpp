/*
 * Builds the video poker stage on one shared clip and takes it down again. The deal button comes
 * first, since the board connects to it through the room manager while it is being prepared.
 */
#include "v00/ui/videopoker/VideoPokerMainStage.h"

#include "common/utils/DestroyUtils.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/common/RoomDynamicAssetView.h"
#include "v00/ui/videopoker/VideoPokerControls.h"
#include "v00/ui/videopoker/VideoPokerGameBoard.h"
#include "v00/ui/videopoker/VideoPokerRoomManager.h"

void VideoPokerMainStage::initFromRaraClip(Ref<RaraClip> clip)
{
    // The field is set before the control is initialised, so the stage's getters already return it
    // at that time.
    auto build = [&]<class Control>(Ref<Control>& control) {
        control = make<Control>();
        control->initFromRaraClip(clip);
    };
    _mainClip = clip;
    // The board listens to it.
    build(_dealButton);
    _gameBoard->initFromRaraClip(clip);
    build(_betControlPanel);
    build(_winPanel);
    build(_payTable);
    _challengeViewManager = SharedMap::invoke("ChallengeViewManager.processClip", arrayOf(clip));
    _dynamicAssetViews = RoomDynamicAssetView::initViews(VideoPokerRoomManager::instance->roomId());
}

void VideoPokerMainStage::destroy()
{
    DestroyUtils::destroyAll(
        arrayOf(_dealButton, _gameBoard, _betControlPanel, _payTable, _winPanel, _challengeViewManager));
    DestroyUtils::destroyAll(_dynamicAssetViews);
}
