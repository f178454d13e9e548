/*
 * Builds a panel with the art of one win and completes when the last of its animations and delays
 * has ended. executeImpl() creates the task race and the panel first, because the later steps add
 * to both: each painted symbol puts a sprite into the panel and a clip or a delay into the race.
 * The race starts only when everything is in place, and its end leads to uninstall() and then to
 * completion. Subclasses decide on the drawing order, on which symbols are animated and on what
 * happens to a finished sprite.
 */
#include "v00/ui/slot/reels/painters/BasicPainter.h"

#include "common/geom/Dimension.h"
#include "common/gui/ClipPlayable.h"
#include "common/gui/GuiUtils.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/SymbolId.h"
#include "platform/display/Container.h"
#include "platform/tween/Timeline.h"
#include "platform/tween/Tween.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/data/slot/SymbolFrameLabel.h"
#include "v00/ui/slot/AssetRole.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/WinPaintLayer.h"
#include "v00/ui/slot/reels/painters/AnimatedPainter.h"
#include "v00/ui/slot/reels/painters/DefaultWinPainterHelper.h"
#include "v00/ui/slot/reels/painters/SpinResultFeatureUtils.h"
#include "v00/ui/slot/reels/painters/WinAmountTicker.h"

static constexpr double kGrowSeconds = 0.25;

static Ref<ReelSymbolDefinition> definitionOf(Ref<SymbolId> symbolId)
{
    return SymbolBitmapRepository::getInstance()->getSymbolDefinitionById(symbolId);
}

BasicPainter::BasicPainter(Ref<ISlotReelsManager> slotReelsManager, Ref<SpinResult> spinResult,
    Ref<SpinResultFeature> spinResultFeature, Ref<SlotRoomSignals> slotRoomSignals)
    : slotReelsManager(slotReelsManager), spinResult(spinResult), resultSpinFeature(spinResultFeature),
      _slotRoomSignals(slotRoomSignals)
{
}

void BasicPainter::executeImpl(Ref<ExecutionContext>)
{
    painterCompletionHelper = make<TaskRace>("basic");
    painterCompletionHelper->getCompleteSignal()->addOnce(this, &BasicPainter::painterAnimationCompleted);
    mainPanel = make<Container>();
    findPainterParent()->addChild(mainPanel);
    onPainterInit();
    paintWinningSymbols();
    // This is the last step at which a subclass can add to the race before it starts.
    onPainterCreationComplete();
    executePainterCompleteHelper();
}

Ref<Container> BasicPainter::findPainterParent() { return slotReelsManager->getWinPaintLayer(); }

void BasicPainter::onPainterInit()
{
    // Set before onInit(), so that subclasses can already use the number there.
    betLineNumber = SpinResultFeatureUtils::getBetLineNumber(resultSpinFeature);
    onInit();
}

void BasicPainter::executePainterCompleteHelper()
{
    painterCompletionHelper->setVerbose(true);
    painterCompletionHelper->execute();
}

void BasicPainter::painterAnimationCompleted()
{
    // Cleaning up comes first because the reel symbols and the dimmer are shared. If a listener
    // starts the next painter on completion, a later cleanup would undo what that painter has just
    // set up.
    uninstall();
    dispatchComplete();
}

void BasicPainter::uninstall()
{
    // Taking the panel out of the member first makes a second call return at once, even one made
    // during this cleanup. Such a call must not touch the reels, which another painter may be
    // using by then.
    auto panel = std::exchange(mainPanel, nullptr);
    if (!panel)
        return;
    DestroyUtils::destroy(std::exchange(painterCompletionHelper, nullptr));
    _growing = DestroyUtils::destroy(_growing);
    slotReelsManager->restoreSymbolsVisibility();
    slotReelsManager->uninstallDimmer(0);
    panel->removeFromParent();
}

// Returns true if the symbol is one cell of a larger one. The rows of a stacked jackpot symbol count as separate
// symbols.
static bool isPartOfSymbol(const Ref<SymbolId>& symbol)
{
    return symbol->isMatrixSymbol() && symbol->type != SymbolType::Feature;
}

// Adds the other visible cells of each symbol that covers several cells.
static Ref<SymbolLocations> cellsOfWholeSymbols(const Ref<SpinResult>& result, const Ref<SymbolLocations>& cells)
{
    auto whole = make<SymbolLocations>();
    for (auto cell : cells) {
        auto symbol = result->getSymbolIdAtLocation(cell);
        int left = cell->reel, top = cell->line, width = 1, height = 1;
        if (isPartOfSymbol(symbol)) {
            left -= symbol->matrixX();
            top -= symbol->matrixY();
            width = symbol->getMatrixWidth();
            height = symbol->getMatrixHeight();
        }
        for (int reel = std::max(left, 0); reel < std::min(left + width, result->getReelCount()); ++reel)
            for (int line = std::max(top, 0); line < std::min(top + height, result->getLineCount()); ++line) {
                auto part = make<SymbolLocation>(reel, line);
                // Comparing the root symbols keeps out cells in the rectangle that belong to
                // another symbol. Two winning cells of one symbol yield the same rectangle, so
                // cells that are already in the list are skipped.
                bool belongs = result->getSymbolId(reel, line)->matrixRootSymbol() == symbol->matrixRootSymbol();
                if (belongs && !part->isAmong(whole))
                    whole->push(part);
            }
    }
    return whole;
}

Ref<SymbolLocations> BasicPainter::getSymbolLocationsToPaint()
{
    auto cells = resultSpinFeature->getSymbolLocations();
    return isPaintingWholeSymbols ? cellsOfWholeSymbols(spinResult, cells) : cells;
}

bool BasicPainter::shouldDisplaySymbolFrame(int reelNumber, int lineInReel)
{
    // Symbols of a single cell keep their frame even when whole symbols are painted.
    return !isPaintingWholeSymbols || !isPartOfSymbol(spinResult->getSymbolId(reelNumber, lineInReel));
}

void BasicPainter::paintWinningSymbols()
{
    // Sprites are created in the order of the cells and sorted only afterwards. Animations that a
    // subclass starts with grow() in onSymbolCreationCompleted() therefore follow the cells, not
    // the drawing order.
    std::vector<std::pair<int, Ref<Container>>> sprites;
    for (auto cell : getSymbolLocationsToPaint())
        if (isPaintingSymbol(cell->reel, cell->line))
            sprites.emplace_back(cell->reel, createSymbolSprite(cell->reel, cell->line));

    auto zOrder = createZOrder();
    // A reel that is not in the list has index -1 and so goes to the back. With the order 0, 2, 1,
    // the sprites of reel 1 are added last and lie in front. The stable sort keeps the order of
    // the cells within a reel.
    std::ranges::stable_sort(sprites, {}, [&](auto& sprite) { return zOrder->indexOf(sprite.first); });
    for (auto& [reel, sprite] : sprites)
        mainPanel->addChild(sprite);
    // Added after the symbols, so that the amount lies in front of them.
    paintWinAmount();
}

void BasicPainter::paintWinAmount()
{
    auto payout = as<PayoutSpinResultFeature>(resultSpinFeature);
    if (!shouldDisplayWinAmountTicker || !payout)
        return;
    Point location = findWinAmountTickerLocation();
    auto ticker = SlotRoomManager::instance->getWinPainterHelper()->createWinAmountTicker();
    ticker->setText(NumberFormatUtils::formatNumber(payout->winAmount));
    GuiUtils::addChildAtLocation(mainPanel, ticker->clip(), location);
}

Point BasicPainter::findWinAmountTickerLocation()
{
    int middleReel = spinResult->getReelCount() / 2;
    auto& cells = resultSpinFeature->getSymbolLocations()->items();
    // Of two equally near cells, the first in the feature's list wins. With five reels the middle
    // is 2, so cells on reels 3 and 1, in this order, give the one on reel 3. A feature without
    // cells falls back to the center of the reels.
    auto nearest = std::ranges::min_element(cells, {}, [&](auto& cell) { return std::abs(cell->reel - middleReel); });
    auto cell = nearest != cells.end() ? *nearest : slotReelsManager->getCenterMiddleLocation();

    Point corner = slotReelsManager->getSymbolLocation(cell->reel, cell->line);
    auto layout = slotReelsManager->definition();
    // For a symbol 100 wide and 80 high, the default share of 0.85 puts the amount 50 to the right
    // of the corner and 68 below it.
    return {corner.x + 0.5 * layout->symbolWidth, corner.y + winAmountTickerYRelativePosition * layout->symbolHeight};
}

Ref<Container> BasicPainter::createSymbolSprite(int reelNumber, int lineInReel)
{
    // uninstall() makes the hidden symbols visible again.
    if (isHidingSymbolOnReelView)
        slotReelsManager->hideSymbol(reelNumber, lineInReel);

    auto content = make<Container>();
    // A missing part is skipped but still returned, so that the duration step below also runs for
    // a symbol without a picture.
    auto add = [&](Ref<DisplayObject> part) {
        if (part)
            content->addChild(part);
        return part;
    };
    // Later parts lie in front of earlier ones: first the background, then the frame, then the
    // picture.
    add(createSymbolBackground(reelNumber, lineInReel));
    if (shouldDisplaySymbolFrame(reelNumber, lineInReel))
        add(createSymbolFrame(reelNumber, lineInReel));
    addSymbolDisplayDuration(reelNumber, lineInReel, add(findSymbolDisplayObject(reelNumber, lineInReel)));
    GuiUtils::setLocation(content, computeDisplayObjectLocation(reelNumber, lineInReel));

    auto sprite = GuiUtils::createCenterHoldingParent(content, make<Dimension>(200, 200));
    // Subclasses get the outer container, so scaling it with grow() enlarges the background, frame
    // and picture together.
    onSymbolCreationCompleted(sprite, reelNumber, lineInReel);
    return sprite;
}

Point BasicPainter::computeDisplayObjectLocation(int reelNumber, int lineInReel)
{
    return slotReelsManager->getSymbolLocation(reelNumber, lineInReel);
}

Ref<DisplayObject> BasicPainter::createSymbolBackground(int, int)
{
    return SlotRoomManager::createClip(AssetRole::WinningSymbolBackground, false);
}

Ref<DisplayObject> BasicPainter::createSymbolFrame(int, int)
{
    auto room = SlotRoomManager::instance;
    Text linkage = room->getClipDefinition(symbolFrameAssetRole);
    if (!linkage)
        return nullptr;
    auto frame = GuiUtils::createClip(linkage);
    // During free spins their own animation takes precedence if the frame has it. A frame with
    // neither label stays still and adds nothing to the race.
    if (room->currentRoomState()->isFreeSpinsEnabled() && frame->hasLabel("#WinFreeSpins"))
        painterCompletionHelper->appendClipPlay(frame, "#WinFreeSpins");
    else if (frame->hasLabel(SymbolFrameLabel::Win))
        painterCompletionHelper->appendClipPlay(frame, SymbolFrameLabel::Win);
    return frame;
}

Ref<DisplayObject> BasicPainter::findSymbolDisplayObject(int reelNumber, int lineInReel)
{
    if (!isShowingSymbolDisplayObject)
        return nullptr;
    auto symbolId = getWinPainterSymbolIdAtLocation(reelNumber, lineInReel);
    if (!isAnimating(reelNumber, lineInReel))
        return definitionOf(symbolId)->getWinToggleBitmap();
    auto playable = definitionOf(symbolId)->createPlayable(SymbolFrameLabel::Win);
    // This must come before the listeners are counted, because an override may add one, and the
    // playable is then kept.
    processWinClip(playable, symbolId);
    auto symbol = playable->displayObject();
    // Otherwise the object and its clip would keep each other alive.
    if (playable->animationComplete()->listenerCount() == 0)
        playable->destroy();
    return symbol;
}

Ref<SymbolId> BasicPainter::getWinPainterSymbolIdAtLocation(int reelNumber, int lineInReel)
{
    return spinResult->getSymbolId(reelNumber, lineInReel);
}

void BasicPainter::addSymbolDisplayDuration(int reelNumber, int lineInReel, Ref<DisplayObject> symbolDisplayObject)
{
    // A clip without that animation would never report its end.
    auto clip = as<RaraClip>(symbolDisplayObject);
    // Still symbols, and those without a picture, add a delay instead, so that the win stays
    // visible for a while even if nothing moves.
    if (isAnimating(reelNumber, lineInReel) && clip && clip->hasLabel(SymbolFrameLabel::Win))
        painterCompletionHelper->appendClipPlay(clip);
    else
        painterCompletionHelper->appendDelay(nonAnimatedSymbolDisplayDuration);
}

void BasicPainter::grow(Ref<Container> symbolSprite, double amount, double overlap)
{
    // The amount is added to the current scale: 0.2 takes a sprite from 1 to 1.2 on both axes.
    double scale = symbolSprite->scaleX() + amount;
    auto tween = Tween::to(symbolSprite, kGrowSeconds, {{"scaleX", scale}, {"scaleY", scale}}, {Easing::backOut});
    // The negative offset lets the animations overlap. The first one ends after 0.25 seconds, so
    // with an overlap of 0.1 the second runs from 0.15 to 0.4.
    if (_growing)
        _growing->append(tween, -overlap);
    else
        _growing = make<Timeline>()->append(tween);
}
