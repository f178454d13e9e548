/*
 * Covers the winning cells of a spin with highlighter clips and completes when they have been
 * played. The constructor gathers the cells of all payouts, executeImpl() hides the symbols there
 * and starts one clip for each, and onPlayed() cleans up and then reports completion. _panel
 * doubles as the mark that the painter is installed, so uninstall() can be called at any time.
 */
#include "v00/ui/slot/reels/painters/HighlightWinFeaturePainter.h"

#include "common/gui/GuiUtils.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/DestroyUtils.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/SymbolId.h"
#include "platform/display/Container.h"
#include "platform/display/DisplayObject.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/WinPaintLayer.h"

static Ref<ReelSymbolDefinition> definitionOf(Ref<SymbolId> symbolId)
{
    return SymbolBitmapRepository::getInstance()->getSymbolDefinitionById(symbolId);
}

HighlightWinFeaturePainter::HighlightWinFeaturePainter(
    Ref<ISlotReelsManager> slotReelsManager, Ref<SpinResult> spinResult, Ref<IHighlighterFactory> highlighterFactory)
    : _slotReelsManager(slotReelsManager), _spinResult(spinResult), _highlighterFactory(highlighterFactory),
      _cells(make<SymbolLocations>())
{
    // Payouts can share cells, and a shared cell must get one clip only. Payouts on (0,1), (1,1)
    // and on (0,1), (1,2) give three cells, not four.
    for (auto payout : spinResult->getPayoutSpinResultFeatures())
        for (auto cell : payout->getSymbolLocations())
            if (!cell->isAmong(_cells))
                _cells->push(cell);
}

void HighlightWinFeaturePainter::executeImpl(Ref<ExecutionContext>)
{
    _panel = make<Container>();
    _slotReelsManager->installDimmer(0);
    _slotReelsManager->getWinPaintLayer()->addChild(_panel);
    _playing = make<TaskRace>();
    for (auto cell : _cells) {
        _slotReelsManager->hideSymbol(cell->reel, cell->line);
        auto highlighter =
            _highlighterFactory->createHighlighter(definitionOf(_spinResult->getSymbolIdAtLocation(cell)));
        GuiUtils::addChildAtLocation(_panel, highlighter, _slotReelsManager->getSymbolLocation(cell->reel, cell->line));
        _playing->appendClipPlay(highlighter);
    }
    _playing->getCompleteSignal()->addOnce(this, &HighlightWinFeaturePainter::onPlayed);
    _playing->execute();
}

void HighlightWinFeaturePainter::onPlayed()
{
    // Uninstalling comes first, so that a listener which hides symbols or installs a dimmer for
    // the next painter doesn't have that undone.
    uninstall();
    dispatchComplete();
}

void HighlightWinFeaturePainter::uninstall()
{
    // After onPlayed() a second call ends here and leaves alone what another painter has since put
    // on the reels.
    if (!_panel)
        return;
    DestroyUtils::destroy(std::exchange(_playing, nullptr));
    GuiUtils::disposeSprite(std::exchange(_panel, nullptr));
    _slotReelsManager->restoreSymbolsVisibility();
    _slotReelsManager->uninstallDimmer(0);
}
