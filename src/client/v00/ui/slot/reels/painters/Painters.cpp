/*
 * Implements the painters that show a spin's wins above the reels, the win amount clip and the
 * default factory. BasicPainter is the frame: it builds a panel on the win paint layer, paints a
 * sprite for each winning cell and collects clip plays and delays in painterCompletionHelper,
 * whose completion uninstalls the painter and then completes the task. The showcase and toggle
 * painters vary it through hooks for drawing order, symbol choice and growth. AnimatedPainter and
 * HighlightWinFeaturePainter run on their own, while the dimmer and payline painters complete at
 * once and keep their effect until uninstall().
 */
#include "common/geom/Dimension.h"
#include "common/gui/ClipPlayable.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/tasks/FrameDelayTask.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/SymbolId.h"
#include "platform/tween/Timeline.h"
#include "platform/tween/Tween.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/data/slot/SymbolFrameLabel.h"
#include "v00/ui/slot/AssetRole.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/PaylinesView.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/WinPaintLayer.h"
#include "v00/ui/slot/reels/painters/AnimatedPainter.h"
#include "v00/ui/slot/reels/painters/DefaultWinPainterHelper.h"
#include "v00/ui/slot/reels/painters/DimmerPainter.h"
#include "v00/ui/slot/reels/painters/HighlightWinFeaturePainter.h"
#include "v00/ui/slot/reels/painters/PaylinePainter.h"
#include "v00/ui/slot/reels/painters/ShowcaseWinFeaturePainter.h"
#include "v00/ui/slot/reels/painters/SpinResultFeatureUtils.h"
#include "v00/ui/slot/reels/painters/ToggleWinFeaturePainter.h"
#include "v00/ui/slot/reels/painters/WinAmountTicker.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

// Length of one growth tween. ToggleWinFeaturePainter also passes it as the overlap, so the two
// uses must stay equal for its symbols to grow together.
static constexpr double kGrowSeconds = 0.25;

static Ref<ReelSymbolDefinition> definitionOf(Ref<SymbolId> symbolId)
{
    return SymbolBitmapRepository::getInstance()->getSymbolDefinitionById(symbolId);
}

static Ref<List<int>> reelsOf(std::initializer_list<int> reels) { return make<List<int>>(reels); }

// ---- BasicPainter ----

BasicPainter::BasicPainter(Ref<ISlotReelsManager> slotReelsManager, Ref<SpinResult> spinResult,
    Ref<SpinResultFeature> spinResultFeature, Ref<SlotRoomSignals> slotRoomSignals)
    : slotReelsManager(slotReelsManager), spinResult(spinResult), resultSpinFeature(spinResultFeature),
      _slotRoomSignals(slotRoomSignals)
{
}

// Runs the fixed sequence that subclasses hook into. The helper and the panel must exist before
// onPainterInit(), because the painting steps append tasks to the one and children to the other.
// The helper is executed last, when the tasks of all sprites have been collected.
void BasicPainter::executeImpl(Ref<ExecutionContext>)
{
    painterCompletionHelper = make<TaskRace>("basic");
    painterCompletionHelper->getCompleteSignal()->addOnce({this, &BasicPainter::painterAnimationCompleted});
    mainPanel = make<Container>();
    findPainterParent()->addChild(mainPanel);
    onPainterInit();
    paintWinningSymbols();
    onPainterCreationComplete();
    executePainterCompleteHelper();
}

Ref<Container> BasicPainter::findPainterParent() { return slotReelsManager->getWinPaintLayer(); }

// Sets the bet line number before onInit(), so that a subclass can already use it there.
void BasicPainter::onPainterInit()
{
    betLineNumber = SpinResultFeatureUtils::getBetLineNumber(resultSpinFeature);
    onInit();
}

void BasicPainter::executePainterCompleteHelper()
{
    painterCompletionHelper->setVerbose(true);
    painterCompletionHelper->execute();
}

// Cleans up before reporting completion, so that a listener which starts the next painter finds
// the reels restored and its own changes aren't undone afterwards.
void BasicPainter::painterAnimationCompleted()
{
    uninstall();
    dispatchComplete();
}

void BasicPainter::uninstall()
{
    // The field is emptied before anything is destroyed. A repeated or nested call, or one before
    // executeImpl(), therefore finds null and returns without touching symbols or a dimmer that
    // may belong to another painter.
    auto panel = std::exchange(mainPanel, nullptr);
    if (!panel)
        return;
    DestroyUtils::destroy(std::exchange(painterCompletionHelper, nullptr));
    _growing = DestroyUtils::destroy(_growing);
    slotReelsManager->restoreSymbolsVisibility();
    slotReelsManager->uninstallDimmer(0);
    panel->removeFromParent();
}

// The rows of a stacked jackpot are symbols of their own.
static bool isPartOfSymbol(const Ref<SymbolId>& symbol)
{
    return symbol->isMatrixSymbol() && symbol->type != SymbolType::Feature;
}

// With the other cells in view of the symbols that they are parts of.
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
                // The rectangle may contain cells of a different symbol, so the root must match.
                // The isAmong() test keeps a symbol from being added again when several of its
                // cells are in the win.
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

// When whole symbols are painted, a cell that is only a part of one gets no frame, since the frame
// would cut through the large symbol.
bool BasicPainter::shouldDisplaySymbolFrame(int reelNumber, int lineInReel)
{
    return !isPaintingWholeSymbols || !isPartOfSymbol(spinResult->getSymbolId(reelNumber, lineInReel));
}

void BasicPainter::paintWinningSymbols()
{
    // Sprites are created in the order of the locations and only then sorted. Creation also
    // appends completion tasks and growth tweens, so the symbols grow in the order of the win,
    // whatever their drawing order.
    std::vector<std::pair<int, Ref<Container>>> sprites;
    for (auto cell : getSymbolLocationsToPaint())
        if (isPaintingSymbol(cell->reel, cell->line))
            sprites.emplace_back(cell->reel, createSymbolSprite(cell->reel, cell->line));

    auto zOrder = createZOrder();
    // Sorts by the position of the reel in the z-order list; later children lie above earlier
    // ones. With {0, 4, 1, 3, 2}, reel 2 has position 4 and ends on top. The sort is stable, so
    // sprites on the same reel keep the order of their locations.
    std::ranges::stable_sort(sprites, {}, [&](auto& sprite) { return zOrder->indexOf(sprite.first); });
    for (auto& [reel, sprite] : sprites)
        mainPanel->addChild(sprite);
    // Added after the sprites, so that no symbol covers the amount.
    paintWinAmount();
}

void BasicPainter::paintWinAmount()
{
    // Other features carry no win amount, so the ticker is left out for them even when it is
    // switched on.
    auto payout = as<PayoutSpinResultFeature>(resultSpinFeature);
    if (!shouldDisplayWinAmountTicker || !payout)
        return;
    Point location = findWinAmountTickerLocation();
    // The ticker comes from the room's helper rather than directly from make(), which lets a
    // machine supply its own.
    auto ticker = SlotRoomManager::instance->getWinPainterHelper()->createWinAmountTicker();
    ticker->setText(NumberFormatUtils::formatNumber(payout->winAmount));
    GuiUtils::addChildAtLocation(mainPanel, ticker->clip(), location);
}

Point BasicPainter::findWinAmountTickerLocation()
{
    // Picks the winning cell nearest to the middle reel. With five reels the middle is 2, so a win
    // on reels 0, 1 and 2 puts the amount on reel 2. Among equally near cells the first one wins,
    // and a feature without cells falls back to the center of the reels.
    int middleReel = spinResult->getReelCount() / 2;
    auto& cells = resultSpinFeature->getSymbolLocations()->items();
    auto nearest = std::ranges::min_element(cells, {}, [&](auto& cell) { return std::abs(cell->reel - middleReel); });
    auto cell = nearest != cells.end() ? *nearest : slotReelsManager->getCenterMiddleLocation();

    Point corner = slotReelsManager->getSymbolLocation(cell->reel, cell->line);
    auto layout = slotReelsManager->definition();
    // Centered horizontally on the cell; the vertical position is a fraction of the symbol height,
    // so 0.5 would be the middle of the cell.
    return {corner.x + 0.5 * layout->symbolWidth, corner.y + winAmountTickerYRelativePosition * layout->symbolHeight};
}

Ref<Container> BasicPainter::createSymbolSprite(int reelNumber, int lineInReel)
{
    if (isHidingSymbolOnReelView)
        slotReelsManager->hideSymbol(reelNumber, lineInReel);

    auto content = make<Container>();
    // Skips a missing part but still returns it, so that the symbol can be handed on to
    // addSymbolDisplayDuration() in the same expression. The calls below stack the parts from
    // bottom to top: background, frame, symbol.
    auto add = [&](Ref<DisplayObject> part) {
        if (part)
            content->addChild(part);
        return part;
    };
    add(createSymbolBackground(reelNumber, lineInReel));
    if (shouldDisplaySymbolFrame(reelNumber, lineInReel))
        add(createSymbolFrame(reelNumber, lineInReel));
    addSymbolDisplayDuration(reelNumber, lineInReel, add(findSymbolDisplayObject(reelNumber, lineInReel)));
    GuiUtils::setLocation(content, computeDisplayObjectLocation(reelNumber, lineInReel));

    // The content keeps its place on the reels inside this outer container. Subclasses scale the
    // outer one in onSymbolCreationCompleted(), which therefore has to run after the wrapping.
    auto sprite = GuiUtils::createCenterHoldingParent(content, make<Dimension>(200, 200));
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

// Returns null if the room defines no clip for the frame role. The label for free spins takes
// precedence over the normal one while free spins are on. Labels are checked before a play is
// appended; a frame with neither is shown but adds nothing to wait for.
Ref<DisplayObject> BasicPainter::createSymbolFrame(int, int)
{
    auto room = SlotRoomManager::instance;
    Text linkage = room->getClipDefinition(symbolFrameAssetRole);
    if (!linkage)
        return nullptr;
    auto frame = GuiUtils::createClip(linkage);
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
    // A cell that doesn't animate gets the still bitmap, for which addSymbolDisplayDuration() then
    // appends a delay.
    if (!isAnimating(reelNumber, lineInReel))
        return definitionOf(symbolId)->getWinToggleBitmap();
    auto playable = definitionOf(symbolId)->createPlayable(SymbolFrameLabel::Win);
    // Must run before the listener count is read: a subclass that listens for the end of the
    // animation here keeps the playable from being destroyed below.
    processWinClip(playable, symbolId);
    auto symbol = playable->displayObject();
    // The clip would hold it, and it the clip.
    if (playable->animationComplete()->listenerCount() == 0)
        playable->destroy();
    return symbol;
}

Ref<SymbolId> BasicPainter::getWinPainterSymbolIdAtLocation(int reelNumber, int lineInReel)
{
    return spinResult->getSymbolId(reelNumber, lineInReel);
}

// Appends one task for each sprite, either the clip's play or a fixed delay. A sprite without a
// symbol object takes the delay too, so the painter still stays up for the set time.
void BasicPainter::addSymbolDisplayDuration(int reelNumber, int lineInReel, Ref<DisplayObject> symbolDisplayObject)
{
    // A clip without that animation would never report its end.
    auto clip = as<RaraClip>(symbolDisplayObject);
    if (isAnimating(reelNumber, lineInReel) && clip && clip->hasLabel(SymbolFrameLabel::Win))
        painterCompletionHelper->appendClipPlay(clip);
    else
        painterCompletionHelper->appendDelay(nonAnimatedSymbolDisplayDuration);
}

void BasicPainter::grow(Ref<Container> symbolSprite, double amount, double overlap)
{
    // The goal is fixed at the time of the call: a sprite at scale 1 with amount 0.2 grows to 1.2.
    double scale = symbolSprite->scaleX() + amount;
    auto tween = Tween::to(symbolSprite, kGrowSeconds, {{"scaleX", scale}, {"scaleY", scale}}, {Easing::backOut});
    // Tweens share one timeline, and a negative offset starts a tween before the previous one
    // ends. With 0.25 seconds and an overlap of 0.17, the next symbol starts 0.08 seconds after
    // the last; an overlap of 0.25 starts them together. The timeline isn't part of
    // painterCompletionHelper, so completion doesn't wait for it.
    if (_growing)
        _growing->append(tween, -overlap);
    else
        _growing = make<Timeline>()->append(tween);
}

// ---- ShowcaseWinFeaturePainter ----

ShowcaseWinFeaturePainter::ShowcaseWinFeaturePainter(Ref<ISlotReelsManager> slotReelsManager,
    Ref<SpinResult> spinResult, Ref<SpinResultFeature> spinResultFeature, Ref<SlotRoomSignals> slotRoomSignals)
    : BasicPainter(slotReelsManager, spinResult, spinResultFeature, slotRoomSignals)
{
    shouldDisplayWinAmountTicker = false;
}

Ref<SymbolId> ShowcaseWinFeaturePainter::payingSymbol() const
{
    auto payout = as<PayoutSpinResultFeature>(resultSpinFeature);
    return payout ? payout->getPayingSymbol() : nullptr;
}

// Runs before the sprites are made, as the choice of symbol, animation and growth all compare with
// this reel. Five reels give reel 2.
void ShowcaseWinFeaturePainter::onInit() { showcasedReelNumber = slotReelsManager->getReelCount() / 2; }

// Announces the showcase after the helper has started. Without a paying symbol neither this signal
// nor the matching finished signal is sent.
void ShowcaseWinFeaturePainter::executePainterCompleteHelper()
{
    BasicPainter::executePainterCompleteHelper();
    if (auto symbol = payingSymbol())
        SlotRoomManager::instance->signals()->symbolShowcaseStarted()->dispatch(symbol);
}

void ShowcaseWinFeaturePainter::painterAnimationCompleted()
{
    // Taken first: what follows the painter may leave the room.
    auto symbol = payingSymbol();
    auto finished = SlotRoomManager::instance->signals()->symbolShowcaseFinished();
    // Uninstalls and completes the task, so listeners of the finished signal run after the painter
    // is gone.
    BasicPainter::painterAnimationCompleted();
    if (symbol)
        finished->dispatch(symbol);
}

Ref<List<int>> ShowcaseWinFeaturePainter::createZOrder()
{
    // The showcased middle reel is last and thus on top, with the outer reels at the bottom. The
    // direction decides which side lies higher within a pair: reel 4 above reel 0 for a win from
    // the left, reel 0 above reel 4 otherwise.
    return resultSpinFeature->isLeftToRightWin() ? reelsOf({0, 4, 1, 3, 2}) : reelsOf({4, 0, 3, 1, 2});
}

Ref<SymbolId> ShowcaseWinFeaturePainter::getWinPainterSymbolIdAtLocation(int reelNumber, int lineInReel)
{
    auto symbol = BasicPainter::getWinPainterSymbolIdAtLocation(reelNumber, lineInReel);
    // If the feature isn't a payout, payingSymbol() is null and the wild stays.
    auto paying = reelNumber == showcasedReelNumber && symbol->type == SymbolType::Wild ? payingSymbol() : nullptr;
    return paying ? paying : symbol;
}

void ShowcaseWinFeaturePainter::onSymbolCreationCompleted(Ref<Container> symbolSprite, int reelNumber, int)
{
    // With tweens of 0.25 seconds, this overlap makes the symbols start 0.08 seconds apart, in the
    // order in which they are created.
    grow(symbolSprite, findSymbolGrowAmount(reelNumber), 0.17);
}

double ShowcaseWinFeaturePainter::findSymbolGrowAmount(int reelNumber)
{
    // Royals grow less than other symbols: from scale 1 to 1.1 on the showcased reel and 1.05
    // elsewhere, against 1.6 and 1.2.
    if (auto symbol = payingSymbol(); symbol && symbol->type == SymbolType::Royal)
        return reelNumber == showcasedReelNumber ? 0.1 : 0.05;
    return reelNumber == showcasedReelNumber ? SCALE2 : SCALE1;
}

// ---- ToggleWinFeaturePainter ----

ToggleWinFeaturePainter::ToggleWinFeaturePainter(Ref<ISlotReelsManager> slotReelsManager, Ref<SpinResult> spinResult,
    bool scaleSymbols, bool animateSymbols, int displayDuration, Ref<SpinResultFeature> spinResultFeature,
    Ref<SlotRoomSignals> slotRoomSignals)
    : BasicPainter(slotReelsManager, spinResult, spinResultFeature, slotRoomSignals), scaleSymbols(scaleSymbols),
      animateSymbols(animateSymbols)
{
    // Set in the body because the field belongs to the base class. It applies to each symbol that
    // has no win animation to play.
    nonAnimatedSymbolDisplayDuration = displayDuration;
}

Ref<List<int>> ToggleWinFeaturePainter::createZOrder()
{
    // Same layering as in the showcase, with a sixth reel on top.
    return resultSpinFeature->isLeftToRightWin() ? reelsOf({0, 4, 1, 3, 2, 5}) : reelsOf({4, 0, 3, 1, 2, 5});
}

void ToggleWinFeaturePainter::onSymbolCreationCompleted(Ref<Container> symbolSprite, int, int)
{
    // The overlap equals the length of a tween, so all symbols grow at the same time.
    if (scaleSymbols)
        grow(symbolSprite, SCALE_GROW, kGrowSeconds);
}

// ---- AnimatedPainter ----

AnimatedPainter::AnimatedPainter(Ref<ISlotReelsManager> slotReelsManager, Ref<SpinResult> spinResult,
    Ref<SpinResultFeature> spinResultFeature, bool moveToCenter, bool removeFromParentOnUninstall)
    : _slotReelsManager(slotReelsManager), _spinResult(spinResult), _feature(spinResultFeature),
      _moveToCenter(moveToCenter), _removeFromParentOnUninstall(removeFromParentOnUninstall)
{
}

// Searches from the middle reel outwards, so a feature with symbols on reels 0 and 3 yields the
// one on reel 3. Throws if reels 0 to 4 hold none, before executeImpl() has put anything on
// display.
Ref<SymbolLocation> AnimatedPainter::findCell() const
{
    for (int reel : {2, 1, 3, 0, 4})
        if (auto cell = _feature->getSymbolLocationAtReel(reel))
            return cell;
    throw Error("Did not find any matching reel");
}

void AnimatedPainter::executeImpl(Ref<ExecutionContext>)
{
    auto cell = findCell();
    _playable = definitionOf(_spinResult->getSymbolIdAtLocation(cell))->createPlayable(SymbolFrameLabel::Win);
    _symbol = _playable->displayObject();
    GuiUtils::addChildAtLocation(
        _slotReelsManager->getWinPaintLayer(), _symbol, _slotReelsManager->getSymbolLocation(cell->reel, cell->line));
    // The symbol starts on its own cell and moves only if that isn't already the center. The task
    // doesn't wait for the tween.
    if (auto center = _slotReelsManager->getCenterMiddleLocation(); _moveToCenter && !center->equals(cell)) {
        Point goal = _slotReelsManager->getSymbolLocation(center->reel, center->line);
        Tween::to(_symbol, 0.5, {{"x", goal.x}, {"y", goal.y}}, {Easing::backOut, 1});
    }
    SlotSoundPlayer::instance()->playSound(SlotSoundRole::WinFreeSpins);

    // Listens before playing, so that the end can't be missed. A symbol without the win animation
    // would never report an end; the pause below completes the task instead. Either way the symbol
    // stays visible until uninstall().
    if (_playable->hasLabel(SymbolFrameLabel::Win)) {
        _playable->animationComplete()->addOnce({this, &AnimatedPainter::dispatchComplete});
        _playable->gotoAndPlay(SymbolFrameLabel::Win);
        return;
    }
    _pause = make<FrameDelayTask>(1000);
    _pause->getCompleteSignal()->addOnce({this, &AnimatedPainter::dispatchComplete});
    _pause->execute();
}

void AnimatedPainter::uninstall()
{
    // _playable marks the painter as installed, so a call before execution or a second one does
    // nothing.
    if (!_playable)
        return;
    _playable = DestroyUtils::destroy(_playable);
    _pause = DestroyUtils::destroy(_pause);
    // Without this flag the symbol stays on the paint layer after the uninstall, and removing it
    // is left to other code.
    if (_removeFromParentOnUninstall)
        uninstallCallback();
}

void AnimatedPainter::uninstallCallback() { GuiUtils::removeFromParent(_symbol); }

// ---- HighlightWinFeaturePainter ----

HighlightWinFeaturePainter::HighlightWinFeaturePainter(
    Ref<ISlotReelsManager> slotReelsManager, Ref<SpinResult> spinResult, Ref<IHighlighterFactory> highlighterFactory)
    : _slotReelsManager(slotReelsManager), _spinResult(spinResult), _highlighterFactory(highlighterFactory),
      _cells(make<SymbolLocations>())
{
    // Collects each cell once even if several payouts share it; otherwise two clips would lie on
    // top of each other there.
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
    // The reel's own symbol is hidden at each cell before the clip takes its place, and
    // uninstall() makes the symbols visible again.
    for (auto cell : _cells) {
        _slotReelsManager->hideSymbol(cell->reel, cell->line);
        auto highlighter =
            _highlighterFactory->createHighlighter(definitionOf(_spinResult->getSymbolIdAtLocation(cell)));
        GuiUtils::addChildAtLocation(_panel, highlighter, _slotReelsManager->getSymbolLocation(cell->reel, cell->line));
        _playing->appendClipPlay(highlighter);
    }
    // Connected before execute(), so that completion is noticed even if it comes at once.
    _playing->getCompleteSignal()->addOnce({this, &HighlightWinFeaturePainter::onPlayed});
    _playing->execute();
}

void HighlightWinFeaturePainter::onPlayed()
{
    // The reels are restored before listeners hear of the completion and may start another
    // painter.
    uninstall();
    dispatchComplete();
}

void HighlightWinFeaturePainter::uninstall()
{
    // A null panel means not installed, so the uninstall that follows onPlayed() doesn't restore
    // symbols hidden by someone else.
    if (!_panel)
        return;
    DestroyUtils::destroy(std::exchange(_playing, nullptr));
    GuiUtils::disposeSprite(std::exchange(_panel, nullptr));
    _slotReelsManager->restoreSymbolsVisibility();
    _slotReelsManager->uninstallDimmer(0);
}

// ---- The dimmer, and a line ----

void DimmerPainter::executeImpl(Ref<ExecutionContext>)
{
    // Completing at once lets a sequence go on while the reels stay dark.
    _slotReelsManager->installDimmer(0);
    dispatchComplete();
}

void DimmerPainter::uninstall() { _slotReelsManager->uninstallDimmer(0); }

void PaylinePainter::executeImpl(Ref<ExecutionContext>)
{
    // A null view and an unknown line number are treated alike: nothing is drawn, but the task
    // still completes, so a sequence doesn't stall.
    if (auto line = _paylinesView ? _paylinesView->getPaylineByBetLineNumber(_betLineNumber) : nullptr) {
        _paylinesView->setVisible(true);
        line->show(_colorIndex);
    }
    dispatchComplete();
}

void PaylinePainter::uninstall()
{
    // Hides the view as a whole, not the single line.
    if (_paylinesView)
        _paylinesView->setVisible(false);
}

// ---- WinAmountTicker ----

WinAmountTicker::WinAmountTicker(Text linkage)
    : _clip(GuiUtils::createClip(
          linkage ? linkage : SlotRoomManager::instance->getClipDefinition(AssetRole::WinAmountTicker)))
{
}

void WinAmountTicker::setText(Text text)
{
    // The label is looked up on the first call and kept. If the clip has no such label, the text
    // is dropped and the next call searches again.
    if (!_winAmountLabel)
        _winAmountLabel = as<ITextField>(ContainerUtils::fishSmartTextField(_clip, "winAmountLabel"));
    if (_winAmountLabel)
        _winAmountLabel->setText(text);
}

// ---- DefaultWinPainterHelper ----

Ref<WinAmountTicker> DefaultWinPainterHelper::createWinAmountTicker() { return make<WinAmountTicker>(); }

Ref<ShowcaseWinFeaturePainter> DefaultWinPainterHelper::createShowcaseWinFeaturePainter(
    Ref<ISlotReelsManager> slotReelsManager, Ref<SpinResult> spinResult, Ref<SpinResultFeature> resultSpinFeature,
    Ref<SlotRoomSignals> slotRoomSignals)
{
    return make<ShowcaseWinFeaturePainter>(slotReelsManager, spinResult, resultSpinFeature, slotRoomSignals);
}

Ref<ToggleWinFeaturePainter> DefaultWinPainterHelper::createToggleWinFeaturePainter(
    Ref<ISlotReelsManager> slotReelsManager, Ref<SpinResult> spinResult, bool scaleSymbols, bool animateSymbols,
    int displayDuration, Ref<SpinResultFeature> resultSpinFeature, Ref<SlotRoomSignals> slotRoomSignals)
{
    // The duration ends up as the delay for symbols that aren't animated.
    return make<ToggleWinFeaturePainter>(slotReelsManager, spinResult, scaleSymbols, animateSymbols, displayDuration,
        resultSpinFeature, slotRoomSignals);
}
