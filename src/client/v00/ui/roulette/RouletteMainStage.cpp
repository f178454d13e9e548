#include "v00/ui/roulette/RouletteMainStage.h"

#include "common/utils/DestroyUtils.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/common/RoomDynamicAssetView.h"
#include "v00/ui/roulette/RouletteRoomManager.h"
#include "v00/ui/roulette/RouletteRoomSignals.h"
#include "v00/ui/roulette/controls/RouletteBoard.h"
#include "v00/ui/roulette/controls/RoulettePanels.h"
#include "v00/ui/roulette/controls/RoulettePlayersView.h"
#include "v00/ui/roulette/pm/RouletteRoomPm.h"
#include "v00/ui/table/ChipClipFactory.h"

static constexpr int kChipPoolSize = 200;

void RouletteMainStage::processClip(Ref<RaraClip> clip)
{
    auto build = [&]<class Part>(Ref<Part>& part) {
        part = make<Part>();
        part->processClip(clip);
    };
    _mainMC = clip;
    ChipClipFactory::instance = make<ChipClipFactory>("com.orvanta.roulette.Chip", kChipPoolSize);
    setChipColours();
    RouletteRoomPm::instance->signals->betLevelChanged()->add(this, &RouletteMainStage::showNewTable);

    build(_board);
    build(_controlPanel);
    build(_totalBetPanel);
    build(_playersView);
    build(_playerBetArea);
    build(_informationBar);
    build(_repeatBetPromptPanel);
    build(_historyPanel);
    build(_devDataArea);
    build(_changeBetLevelButton);
    _board->chipPlacingLayer()->setPlayersView(_playersView);
    challengeViewManager = SharedMap::invoke("ChallengeViewManager.processClip", arrayOf(clip));
    _dynamicAssetViews = RoomDynamicAssetView::initViews(RouletteRoomManager::instance->roomId());
}

void RouletteMainStage::setChipColours()
{
    ChipClipFactory::instance->setDenominations(RouletteRoomPm::instance->betAmounts());
}

void RouletteMainStage::showNewTable()
{
    setChipColours();
    _playersView->initView(RouletteRoomPm::instance->currentGameData());
    _board->initView(RouletteRoomPm::instance->currentGameData());
}

void RouletteMainStage::destroy()
{
    auto release = [](auto&... parts) { ((parts = DestroyUtils::destroy(parts)), ...); };
    release(_board, _controlPanel, _totalBetPanel, _playersView, _playerBetArea, _informationBar, _repeatBetPromptPanel,
        _historyPanel, _devDataArea, _changeBetLevelButton, challengeViewManager);
    _dynamicAssetViews = DestroyUtils::destroyAll(_dynamicAssetViews);
    if (std::exchange(_mainMC, nullptr))
        release(ChipClipFactory::instance);
}
