/*
 * Moves one reel by shifting a short column of symbol objects in each frame, adding symbols at the
 * top and destroying those that have left at the bottom. A spin goes through prepareToSpin,
 * startSpin and stopWithResult. Its phases install frame steps, which read spinSpeed or
 * firstSymbolPosY while tweens change these values. New symbols come from the strip at first, and
 * from the result once a stop is requested. When the top of the result is in, a tween brings the
 * column to rest, and a bounce may follow before the stop is reported. Call init and changeStrip
 * before anything is drawn.
 */
#include "v00/ui/slot/reels/reelView/ReelView.h"

#include "common/gui/IPlayable.h"
#include "common/tweens/EasingMethod.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/DestroyUtils.h"
#include "data/slot/SymbolId.h"
#include "data/slot/spinproperties/SpinProperties.h"
#include "platform/log/Log.h"
#include "platform/tween/Tween.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/data/slot/SymbolFrameLabel.h"
#include "v00/ui/slot/reels/ReelSpin3D.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/reelView/ReelSymbolDecorator.h"
#include "v00/ui/slot/reels/reelView/ReelViewBounceStopHelper.h"
#include "v00/ui/slot/reels/reelView/SymbolBridgeUtils.h"

static constinit Log logger(ReelView::record);

// The duration of the stop if the spin properties don't define one.
static constexpr double kStopSeconds = 0.2;

// Borrows SpinSpeedChanger's conversion, so that an easing given as a method with parameters is
// treated like one from the spin properties.
static Easing easingOf(Ref<EasingMethod> method, Ref<List<double>> parameters = nullptr)
{
    auto changer = make<SpinSpeedChanger>();
    changer->easeMethod = std::move(method);
    changer->easeParams = std::move(parameters);
    return changer->easing();
}

void ReelView::init(int reelNumber, int lineCount, Ref<ISymbolBitmapRepository> repository,
    Ref<SlotReelViewLayoutDefinition> definition, Ref<SpinProperties> spinProperties, bool filtersAllowed)
{
    _reelNumber = reelNumber;
    this->lineCount = lineCount;
    this->repository = repository;
    this->definition = definition;
    _spinProperties = spinProperties;
    _filtersAllowed = filtersAllowed;
    symbolPaddedHeight = definition->getSymbolPaddedHeight();
    // One symbol further down than the first hidden line. With 3 lines of 100 pixels, the limit is
    // 400, while the symbol just below the visible area rests at 300.
    visibleSymbolsBottomLimit = toInt32((lineCount + 1) * symbolPaddedHeight);
    visibleSymbols = make<List<Ref<ReelSymbol>>>();
    _status = ReelSpinningStatus::Stopped;
    symbolContainer = make<Container>();
    symbolContainer->setName(Text("SymbolContainerReel_") + reelNumber);
    _spin3D = make<ReelSpin3DEmpty>();
    checkSpinProperties();
    initBounceHelper();
}

// Only reports the problem. The speed itself is capped by limited() wherever the reel uses it, so
// a reel with such properties still runs, but more slowly than they ask.
void ReelView::checkSpinProperties()
{
    if (_spinProperties->spinMaxSpeed <= symbolPaddedHeight)
        return;
    Text problem = Text("***** ERROR: spinProperties.spinMaxSpeed ") + _spinProperties->spinMaxSpeed
        + " is higher than the symbol padded height: " + symbolPaddedHeight;
    if (devMode)
        throw Error(problem);
    logger.warn("{0}", problem);
}

void ReelView::initBounceHelper()
{
    if (notifyAspect<"ReelView.initBounceHelper">(this))
        return;
    _reelViewBounceStopHelper = make<ReelViewBounceStopHelper>();
    _reelViewBounceStopHelper->init();
    // Without a usable bounce, _bounceStopStarted stays null, and onFullStop_TweenComplete reports
    // the stop itself.
    if (!_reelViewBounceStopHelper->isInitiated())
        return;
    _reelViewBounceStopHelper->bounceCompleted()->add(this, &ReelView::reportStopped);
    _bounceStopStarted = make<Signal<Ref<IReelView>>>();
}

void ReelView::setSpinProperties(Ref<SpinProperties> spinProperties) { _spinProperties = std::move(spinProperties); }

// The symbols on the reel stay. The next one added from the strip already comes from the new
// strip, with the old index wrapped to its length.
void ReelView::changeStrip(Ref<SymbolList> strip) { _reelStrip = make<ReelStrip>(strip); }

void ReelView::setStatus(Ref<ReelSpinningStatus> status)
{
    if (status == _status)
        return;
    // Set before the dispatch, so that listeners read the new status. They may change it again, so
    // callers can't assume that it is still the same afterwards.
    _status = status;
    _statusChanged->dispatchInTurns(this);
}

Ref<DisplayObject> ReelView::component() { return symbolContainer; }

Ref<ReelSymbol> ReelView::getReelSymbol(int line)
{
    int place = line + _symbolsAboveWindow;
    return place >= 0 && place < visibleSymbols->size() ? visibleSymbols[place] : nullptr;
}

Ref<ReelSymbol> ReelView::topSymbol() { return visibleSymbols->isEmpty() ? nullptr : visibleSymbols->first(); }

void ReelView::addReelSymbolDecorator(Ref<IReelSymbolDecorator> decorator)
{
    if (!_reelSymbolDecorators)
        _reelSymbolDecorators = make<List<Ref<IReelSymbolDecorator>>>();
    _reelSymbolDecorators->push(decorator);
}

void ReelView::removeReelSymbolDecorator(Text id)
{
    // Builds a new list instead of editing the old one, because addNewSymbolToTop may be looping
    // over that. If no decorator is left, the member stays null.
    if (auto decorators = std::exchange(_reelSymbolDecorators, nullptr))
        for (auto decorator : decorators)
            if (decorator->id() != id)
                ReelView::addReelSymbolDecorator(decorator);
}

void ReelView::destroy()
{
    // A missing container means that init wasn't called or that the reel is destroyed already, so
    // a second call does nothing.
    if (!symbolContainer)
        return;
    // Must come before the container is destroyed, because the frame listener is removed from it.
    halt();
    for (auto& signal : {_resultBecameVisible, _stopping, _bounceStopStarted, _stopped, _statusChanged})
        DestroyUtils::destroy(signal);
    while (!visibleSymbols->isEmpty())
        removeBottomSymbol();
    symbolContainer = DestroyUtils::destroy(symbolContainer);
    _reelViewBounceStopHelper = DestroyUtils::destroy(_reelViewBounceStopHelper);
}

// ---- Showing symbols without a spin ----

void ReelView::drawSymbolsForFirstTime(int lineNumber)
{
    draw(generateFirstTimeSymbols(lineNumber == -1 ? CollectionUtils::randomIndex(_reelStrip->length()) : lineNumber));
}

Ref<SymbolList> ReelView::generateFirstTimeSymbols(int line)
{
    auto column = make<SymbolList>();
    for (int k = 0; k < lineCount; ++k)
        column->push(_reelStrip->getSymbolAt(_reelStrip->wrapIndex(line + k)));
    return column;
}

void ReelView::setResult(Ref<ResultStrip> resultStrip)
{
    auto column = make<SymbolList>();
    for (int k = 0; k < lineCount; ++k)
        column->push(resultStrip->getSymbolAt(resultStrip->resultTopIndex + k));
    draw(column);
}

void ReelView::draw(const Ref<SymbolList>& column)
{
    _symbolsAboveWindow = SymbolBridgeUtils::padSymbolsAboveAndBelow(column, _reelStrip->symbolsList(), repository);
    while (!visibleSymbols->isEmpty())
        removeBottomSymbol();

    int last = column->size() - 1;
    // The lowest symbol is made directly, because addSymbolToTop needs one below it to derive
    // position and index from. With 3 lines, 5 symbols and one of them above, it gets y = (4 - 1)
    // * height, just below the window. The strip indices counted from here are provisional;
    // startSpin assigns new ones.
    auto lowest = createSymbol(column[last], lineCount + 2, (last - _symbolsAboveWindow) * symbolPaddedHeight);
    symbolContainer->addChild(lowest);
    visibleSymbols->push(lowest);
    lastAddedSymbolWasAboveAll = false;

    for (int i = last - 1; i >= 0; --i) {
        auto symbol = addSymbolToTop(column[i]);
        auto art = symbol->symbolDef;
        if (art->hasFrame(SymbolFrameLabel::Idle))
            symbol->getPlayable()->gotoAndStop(SymbolFrameLabel::Idle);
        else if (art->hasFrame(SymbolFrameLabel::StopWhenAnticipationPossible) || art->hasFrame(SymbolFrameLabel::Stop))
            symbol->getPlayable()->gotoAndStop(SymbolFrameLabel::Bitmap);
    }
}

// ---- Adding, moving and removing symbols ----

Ref<ReelSymbol> ReelView::createSymbol(const Ref<SymbolId>& symbolId, int stripIndex, double y)
{
    auto symbol = make<ReelSymbol>(repository->getSymbolDefinitionById(symbolId), _reelNumber, stripIndex, definition);
    symbol->setSpin3D(_spin3D);
    if (blurFilterApplied)
        symbol->gotoBlur();
    else
        symbol->createBitmap();
    symbol->setY(y);
    return symbol;
}

int ReelView::nextStripIndex() { return _reelStrip->wrapIndex(visibleSymbols->first()->stripIndex - 1); }

Ref<ReelSymbol> ReelView::addSymbolToTop(Ref<SymbolId> symbolId)
{
    auto symbol = createSymbol(symbolId, nextStripIndex(), visibleSymbols->first()->y() - symbolPaddedHeight);
    bool aboveAll = symbol->symbolDef->aboveAll;
    // Ordinary symbols go to the back, so that each is covered by the ones below it. The first of
    // a run of aboveAll symbols goes in front of everything, and those directly after it go to
    // index 1, near the back.
    if (aboveAll && !lastAddedSymbolWasAboveAll)
        symbolContainer->addChild(symbol);
    else
        symbolContainer->addChildAt(symbol, aboveAll ? 1 : 0);
    lastAddedSymbolWasAboveAll = aboveAll;
    visibleSymbols->insert(0, symbol);
    return symbol;
}

void ReelView::addNewSymbolToTop(int symbolSource)
{
    bool fromResult = symbolSource == ReelViewConstants::RESULT;
    // Popping uses up the result from bottom to top, the order in which its symbols enter the
    // reel. The strip index counts on even for symbols from the result.
    auto symbol = addSymbolToTop(fromResult ? resultStrip->pop() : _reelStrip->getSymbolAt(nextStripIndex()));
    if (auto decorators = _reelSymbolDecorators)
        for (auto decorator : decorators)
            turn([&] { decorator->decorate(symbol, symbolSource, resultStrip); });
}

void ReelView::moveSymbols(double distance)
{
    // Some starts first pull the reel up a little. No symbols are added at the bottom, so it moves only as far as its
    // symbols fill the visible area.
    if (distance < 0) {
        double windowBottom = lineCount * symbolPaddedHeight + definition->symbolTopPadding;
        // How far the last symbol reaches below the window. With 3 lines of 100 pixels, a top
        // padding of 10 and the last symbol at 300, this is 400 - 310 = 90, so a pull of -120
        // becomes -90. If it is negative, the reel isn't pulled up at all.
        double spare = visibleSymbols->last()->y() + symbolPaddedHeight - windowBottom;
        distance = std::max(distance, -std::max(spare, 0.));
    }
    for (auto symbol : visibleSymbols)
        symbol->setY(symbol->y() + distance);
}

void ReelView::placeSymbols(double topY)
{
    // Even if the easing function overshoots, the top symbol must not move below the upper edge.
    double y = std::min(topY, 0.) - (_symbolsAboveWindow - 1) * symbolPaddedHeight;
    // Computes every position from the top one, so that rounding errors from scrolling don't
    // remain in the resting reel.
    for (int k = 0; k < visibleSymbols->size(); ++k)
        visibleSymbols[k]->setY(y + k * symbolPaddedHeight);
}

void ReelView::removeSymbolsBelow()
{
    // A reel that swings back needs the symbol below the visible area again.
    while (visibleSymbols->size() > lineCount + 2) {
        auto& lowest = visibleSymbols->items().back();
        // Art that extends above its registration point remains visible for longer. With a limit
        // of 400 and 30 such pixels, the symbol stays until its y reaches 430.
        if (lowest->y() < visibleSymbolsBottomLimit + lowest->symbolDef->visualPixelsAboveRegPoint)
            return;
        removeBottomSymbol();
    }
}

static void discard(const Ref<ReelSymbol>& symbol)
{
    symbol->removeFromParent();
    symbol->destroy();
}

void ReelView::removeBottomSymbol() { discard(visibleSymbols->pop()); }

void ReelView::applyBlur()
{
    // The flag makes repeated calls cheap, since the spin step calls this in every fast frame. It
    // also tells createSymbol to blur new symbols.
    if (std::exchange(blurFilterApplied, true) || !(_spinProperties->spinBlurY > 0))
        return;
    for (auto symbol : visibleSymbols)
        symbol->gotoBlur();
}

void ReelView::clearBlur()
{
    if (std::exchange(blurFilterApplied, false))
        for (auto symbol : visibleSymbols)
            symbol->gotoBitmapIfOnBlur();
}

// Listens only while there is a step. Replacing one step with another keeps the single listener,
// so the reel isn't moved twice per frame.
void ReelView::setFrameStep(Function<void()> step)
{
    if (step && !_frameStep)
        symbolContainer->addEventListener("enterFrame", {this, &ReelView::onEnterFrame});
    else if (!step && _frameStep)
        symbolContainer->removeEventListener("enterFrame", {this, &ReelView::onEnterFrame});
    _frameStep = std::move(step);
}

void ReelView::onEnterFrame()
{
    // Calls a copy, because the step may replace or clear _frameStep while it is still running, as
    // switchToFullStop does.
    if (auto step = _frameStep)
        step();
}

// ---- The start ----

void ReelView::prepareToSpin()
{
    // Remains of the last spin would report a stop during this one.
    if (_status == ReelSpinningStatus::Stopping || _status == ReelSpinningStatus::StopRequested)
        halt();
    // All reels start with one symbol above the visible area, because a symbol that spans several reels would otherwise
    // be split. The new spin adds the cells that the top symbol lacks then.
    for (; _symbolsAboveWindow > 1; --_symbolsAboveWindow)
        discard(visibleSymbols->takeAt(0));
    setStatus(ReelSpinningStatus::ReadyToSpin);
}

void ReelView::startSpin(Ref<SymbolList> padSymbols, int lineNumber)
{
    if (_status != ReelSpinningStatus::ReadyToSpin)
        return;
    // Added from last to first, so that padSymbols[0] ends up as the topmost symbol.
    for (int i = padSymbols->size(); i-- > 0;)
        addSymbolToTop(padSymbols[i]);
    for (int k = 0; k < visibleSymbols->size(); ++k)
        visibleSymbols[k]->stripIndex = _reelStrip->wrapIndex(lineNumber + k);

    halt();
    spinSpeed = 0;
    resultStrip = nullptr;
    clearBlur();
    setStatus(ReelSpinningStatus::SpinStarted);
    // A listener may have stopped the reel in response to the new status. Starting the tween then
    // would replace the frame step of that stop.
    if (_status == ReelSpinningStatus::SpinStarted)
        tweenToSpinStart();
}

double ReelView::maxSpeed() const { return limited(_spinProperties->spinMaxSpeed); }

void ReelView::tweenToSpinStart()
{
    _spinStartingTween = Tween::to(this, _spinProperties->spinStartDuration, {{"spinSpeed", maxSpeed()}},
        easingOf(_spinProperties->spinStartEase));
    _spinStartingTween->completed->add(this, &ReelView::onSpinStartingComplete);
    setFrameStep({this, &ReelView::onSpin_EnterFrameEvent});
}

void ReelView::onSpinStartingComplete()
{
    _spinStartingTween = nullptr;
    setStatus(ReelSpinningStatus::Spinning);
}

void ReelView::onSpin_EnterFrameEvent()
{
    moveSymbols(limited(spinSpeed));
    // Runs after the movement, so that a gap at the top is filled in the same frame. With symbols
    // of 100 pixels, a top symbol that moved from -100 to -30 has passed the limit of -40, and the
    // new one is placed at -130.
    while (visibleSymbols->first()->y() > visibleSymbolsTopLimit)
        addNewSymbolToTop(ReelViewConstants::MODEL);
    removeSymbolsBelow();
    if (_filtersAllowed && spinSpeed > _spinProperties->spinBlurAtSpeed)
        applyBlur();
    else
        clearBlur();
}

void ReelView::changeMaxSpinSpeed(
    double targetSpeed, double durationSeconds, Ref<EasingMethod> easeMethod, Ref<List<double>> easeParams)
{
    if (notifyAspect<"ReelView.changeMaxSpinSpeed">(this, targetSpeed, durationSeconds, easeMethod, easeParams))
        return;
    // Two tweens on spinSpeed would work against each other, so the previous change ends where it
    // is.
    _increaseSpeedTween = DestroyUtils::destroy(_increaseSpeedTween);
    if (durationSeconds > 0)
        _increaseSpeedTween =
            Tween::to(this, durationSeconds, {{"spinSpeed", limited(targetSpeed)}}, easingOf(easeMethod, easeParams));
    else
        spinSpeed = limited(targetSpeed);
    // If the reel is still accelerating, the change replaces that.
    if (auto start = _spinStartingTween) {
        // The killed tween isn't left to finish, so the step to Spinning is made by hand. The
        // local reference is needed because that call clears the member.
        start->kill();
        onSpinStartingComplete();
    }
}

// ---- The stop ----

void ReelView::stopWithResult(Ref<ResultStrip> resultStrip)
{
    this->resultStrip = resultStrip;
    // A reel that isn't moving has no speed to reach the result with, so it gets full speed at
    // once. One that is still accelerating skips the rest of its acceleration, and a running speed
    // change is likewise brought to its end.
    if (_status == ReelSpinningStatus::ReadyToSpin || _status == ReelSpinningStatus::Stopped)
        spinSpeed = maxSpeed();
    else if (auto start = _spinStartingTween)
        start->complete();
    if (auto change = std::exchange(_increaseSpeedTween, nullptr); change && change->isRunning())
        change->complete();

    isResultVisible = false;
    setFrameStep({this, &ReelView::onStopping_EnterFrameEvent});
    // Set last, when result and frame step are in place, because listeners may act on the reel at
    // once.
    setStatus(ReelSpinningStatus::StopRequested);
}

void ReelView::onStopping_EnterFrameEvent()
{
    // At speed 0, the result would never become visible.
    moveSymbols(spinSpeed >= 1 ? limited(spinSpeed) : symbolPaddedHeight / 4);
    removeSymbolsBelow();
    auto result = resultStrip;
    // Checked before new symbols are added, so the signal comes at least one frame after the
    // bottom symbol has entered. On a reel with one line, that symbol is also the top one, and the
    // full stop begins first.
    if (!isResultVisible && result->wasBottomSymbolPopped()) {
        isResultVisible = true;
        _resultBecameVisible->dispatch(this);
        // A listener may have halted the reel or given it another result. The rest of this step
        // would then work with outdated values.
        if (!_frameStep || result != resultStrip)
            return;
    }
    if (visibleSymbols->first()->y() <= visibleSymbolsTopLimit)
        return;
    addNewSymbolToTop(ReelViewConstants::RESULT);
    if (!result->wasTopSymbolPopped())
        return;
    // One more symbol beyond the top line fills the place above the visible area, which the reel
    // needs at rest and while it bounces.
    addNewSymbolToTop(ReelViewConstants::RESULT);
    switchToFullStop();
}

void ReelView::switchToFullStop()
{
    setFrameStep(nullptr);
    clearBlur();
    _symbolsAboveWindow = 1;
    setStatus(ReelSpinningStatus::Stopping);
    // The tween starts from this value, so it must be read before tweenToSpinFullStop, or the reel
    // would jump.
    firstSymbolPosY = visibleSymbols->first()->y();
    for (int line = 0; line < lineCount; ++line)
        turn([&] { getReelSymbol(line)->gotoOnStop(); });
    tweenToSpinFullStop();
    _stopping->dispatch(this);
}

void ReelView::tweenToSpinFullStop()
{
    if (notifyAspect<"ReelView.tweenToSpinFullStop">(this))
        return;
    auto changer = getSpeedChanger();
    // Moves the y of the top symbol, and placeSymbols derives the others from it. From here on,
    // spinSpeed no longer matters.
    auto tween = Tween::to(this, changer ? changer->duration : kStopSeconds,
        {{"firstSymbolPosY", -definition->symbolHeight}}, changer ? changer->easing() : Easing{Easing::sineOut});
    // Follows the tween directly, because the step for this frame may have run already, and the reel would stand still
    // for a frame.
    tween->updated->add(this, &ReelView::followFullStop);
    tween->completed->add(this, &ReelView::onFullStop_TweenComplete);
    // The tween's own updates only place the symbols. This step also removes those that have left
    // at the bottom.
    setFrameStep({this, &ReelView::onFullStop_EnterFrameEvent});
}

Ref<SpinSpeedChanger> ReelView::getSpeedChanger()
{
    // An answer from an aspect counts even if it is null. tweenToSpinFullStop then uses its
    // default duration and easing.
    if (auto replaced = notifyAspect<"ReelView.getSpeedChanger", Ref<SpinSpeedChanger>>(this))
        return *replaced;
    return _spinProperties->getSpinSpeedChanger("Stop_Default");
}

void ReelView::onFullStop_EnterFrameEvent()
{
    followFullStop();
    removeSymbolsBelow();
}

void ReelView::onFullStop_TweenComplete()
{
    // Sets the exact final position, whatever the last update of the tween left behind.
    placeSymbols(-definition->symbolHeight);
    setFrameStep(nullptr);
    // With a bounce, reportStopped is called only when the helper signals its completion, so the
    // reel remains in Stopping until then.
    if (!_reelViewBounceStopHelper || !_reelViewBounceStopHelper->isInitiated()) {
        reportStopped();
        return;
    }
    performBounceStop();
    if (_bounceStopStarted)
        _bounceStopStarted->dispatch(this);
}

void ReelView::performBounceStop()
{
    if (notifyAspect<"ReelView.performBounceStop">(this))
        return;
    _reelViewBounceStopHelper->performBounceStop(visibleSymbols, getBounceOverrideFqdn());
}

Text ReelView::getBounceOverrideFqdn()
{
    return notifyAspect<"ReelView.getBounceOverrideFqdn", Text>(this).value_or(nullptr);
}

void ReelView::reportStopped()
{
    // Changed before the signal, so that listeners of stopped() find a reel whose status is
    // Stopped.
    setStatus(ReelSpinningStatus::Stopped);
    _stopped->dispatchInTurns(this);
}

// Dispatches only the change of status. stopped() stays silent, because this reel didn't move.
void ReelView::markAsStopped() { setStatus(ReelSpinningStatus::Stopped); }

void ReelView::destroyCurrentSpin()
{
    halt();
    clearBlur();
    // Assigned directly, because setStatus would dispatch a signal. The reel can then be started
    // again without prepareToSpin().
    _status = ReelSpinningStatus::ReadyToSpin;
}

void ReelView::halt()
{
    // Ends the tweens of both spinSpeed and firstSymbolPosY. Status, speed and blur stay as they
    // are, so callers reset what they need.
    Playing::killTweensOf(this);
    // Cleared so that a later stopWithResult or changeMaxSpinSpeed doesn't act on a dead tween.
    _spinStartingTween = _increaseSpeedTween = nullptr;
    setFrameStep(nullptr);
    if (_reelViewBounceStopHelper)
        _reelViewBounceStopHelper->cancel();
}
