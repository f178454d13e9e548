#pragma once

#include "v00/ui/slot/reels/reelView/IReelView.h"

class Container;
class IReelSpin3D;
class ReelViewBounceStopHelper;
class SpinSpeedChanger;
class Tween;

// A reel that accelerates, scrolls its strip downwards, shows the result, slows down and bounces. It contains only the
// visible symbols and a few around them, and moves only while it is on the stage.
class ReelView : public Object, public virtual IReelView {
    CLASS(scriptable)
public:
    void init(int reelNumber, int lineCount, Ref<ISymbolBitmapRepository> repository,
        Ref<SlotReelViewLayoutDefinition> definition, Ref<SpinProperties> spinProperties, bool filtersAllowed) override;
    PROPERTY void setSpinProperties(Ref<SpinProperties> spinProperties) override;
    // The distortion that makes the reel look curved. A change affects only symbols added later.
    PROPERTY virtual Ref<IReelSpin3D> spin3D() { return _spin3D; }
    PROPERTY virtual void setSpin3D(Ref<IReelSpin3D> spin3D) { _spin3D = std::move(spin3D); }
    void changeStrip(Ref<SymbolList> strip) override;

    void drawSymbolsForFirstTime(int lineNumber = -1) override;
    void setResult(Ref<ResultStrip> resultStrip) override;
    // Adds a symbol at the top of the reel, without calling the decorators that modify new symbols.
    virtual Ref<ReelSymbol> addSymbolToTop(Ref<SymbolId> symbolId);

    void prepareToSpin() override;
    void startSpin(Ref<SymbolList> padSymbols, int lineNumber) override;
    void changeMaxSpinSpeed(double targetSpeed, double durationSeconds = 0, Ref<EasingMethod> easeMethod = nullptr,
        Ref<List<double>> easeParams = nullptr) override;
    void stopWithResult(Ref<ResultStrip> resultStrip) override;
    void markAsStopped() override;
    // Ends the spin with the reel at its current position, without dispatching a signal.
    virtual void destroyCurrentSpin();

    PROPERTY Ref<Signal<Ref<IReelView>>> resultBecameVisible() override { return _resultBecameVisible; }
    PROPERTY Ref<Signal<Ref<IReelView>>> stopping() override { return _stopping; }
    PROPERTY Ref<Signal<Ref<IReelView>>> bounceStopStarted() override { return _bounceStopStarted; }
    PROPERTY Ref<Signal<Ref<IReelView>>> stopped() override { return _stopped; }
    PROPERTY Ref<Signal<Ref<IReelView>>> statusChanged() override { return _statusChanged; }
    PROPERTY Ref<ReelSpinningStatus> status() override { return _status; }
    PROPERTY virtual void setStatus(Ref<ReelSpinningStatus> status);

    PROPERTY Ref<DisplayObject> component() override;
    PROPERTY int reelNumber() override { return _reelNumber; }
    PROPERTY int baseLineNumber() override { return 0; }
    PROPERTY Ref<IReelStrip> reelStrip() override { return _reelStrip; }
    Ref<ReelSymbol> getReelSymbol(int line) override;
    PROPERTY Ref<ReelSymbol> topSymbol() override;
    // Returns the visible symbols from top to bottom. This is the reel's own list, not a copy.
    virtual Ref<List<Ref<ReelSymbol>>> getVisibleSymbols() { return visibleSymbols; }

    void addReelSymbolDecorator(Ref<IReelSymbolDecorator> decorator) override;
    void removeReelSymbolDecorator(Text id) override;

    void destroy() override;

    // If true, spin properties that are too fast cause an error instead of a warning in the log.
    bool devMode = false;
    double spinSpeed = 0;
    // The y of the top symbol while the reel slows down to its final position.
    double firstSymbolPosY = 0;

protected:
    virtual void initBounceHelper();
    virtual Ref<SymbolList> generateFirstTimeSymbols(int line);
    virtual void addNewSymbolToTop(int symbolSource);

    virtual void tweenToSpinStart();
    virtual void onSpin_EnterFrameEvent();
    virtual void onStopping_EnterFrameEvent();
    virtual void switchToFullStop();
    virtual void tweenToSpinFullStop();
    virtual Ref<SpinSpeedChanger> getSpeedChanger();
    virtual void onFullStop_EnterFrameEvent();
    virtual void onFullStop_TweenComplete();
    // The name of a clip to use instead of the room's bounce animation, or null.
    virtual Text getBounceOverrideFqdn();

    // Sets the function that moves the reel in each frame, or null to stop it.
    void setFrameStep(Function<void()> step);

    int _reelNumber = 0;
    int lineCount = 0;
    Ref<SlotReelViewLayoutDefinition> definition;
    Ref<ISymbolBitmapRepository> repository;
    Ref<SpinProperties> _spinProperties;
    Ref<IReelStrip> _reelStrip;
    // The result to stop at, or null until the reel begins to stop.
    Ref<ResultStrip> resultStrip;
    Ref<Container> symbolContainer;
    Ref<List<Ref<ReelSymbol>>> visibleSymbols;
    double symbolPaddedHeight = 0;
    // When the top symbol is below the top limit, another is added above it. Symbols that reach the bottom limit are
    // removed.
    int visibleSymbolsTopLimit = -40;
    int visibleSymbolsBottomLimit = 0;

private:
    void checkSpinProperties();
    // Limits the speed to one symbol per frame. A stopping reel adds only one symbol per frame, so that it would show
    // gaps at higher speeds.
    double limited(double speed) const { return std::min(speed, symbolPaddedHeight); }
    double maxSpeed() const;

    void draw(const Ref<SymbolList>& column);
    Ref<ReelSymbol> createSymbol(const Ref<SymbolId>& symbolId, int stripIndex, double y);
    int nextStripIndex();
    void moveSymbols(double distance);
    void placeSymbols(double topY);
    void followFullStop() { placeSymbols(firstSymbolPosY); }
    void removeSymbolsBelow();
    void removeBottomSymbol();
    void applyBlur();
    void clearBlur();

    void onEnterFrame();
    void onSpinStartingComplete();
    void performBounceStop();
    void reportStopped();
    // Stops all movement of the reel, without dispatching a signal.
    void halt();

    Ref<ReelSpinningStatus> _status;
    Function<void()> _frameStep;
    // How many symbols are above the visible area. More than one if the first drawing began inside a symbol that covers
    // several cells.
    int _symbolsAboveWindow = 1;
    bool _filtersAllowed = false;
    bool blurFilterApplied = false;
    bool isResultVisible = false;
    bool lastAddedSymbolWasAboveAll = false;
    Ref<Tween> _spinStartingTween;
    Ref<Tween> _increaseSpeedTween;
    Ref<List<Ref<IReelSymbolDecorator>>> _reelSymbolDecorators;
    Ref<IReelSpin3D> _spin3D;
    Ref<ReelViewBounceStopHelper> _reelViewBounceStopHelper;

    Ref<Signal<Ref<IReelView>>> _resultBecameVisible = make<Signal<Ref<IReelView>>>();
    Ref<Signal<Ref<IReelView>>> _stopping = make<Signal<Ref<IReelView>>>();
    Ref<Signal<Ref<IReelView>>> _bounceStopStarted;
    Ref<Signal<Ref<IReelView>>> _stopped = make<Signal<Ref<IReelView>>>();
    Ref<Signal<Ref<IReelView>>> _statusChanged = make<Signal<Ref<IReelView>>>();
};
