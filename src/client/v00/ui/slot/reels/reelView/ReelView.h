#pragma once

#include "v00/ui/slot/reels/reelView/IReelView.h"

class Container;
class IReelSpin3D;
class ReelViewBounceStopHelper;
class SpinSpeedChanger;
class Tween;

// A reel that speeds up, scrolls its strip downwards, takes in the result, eases into place and bounces. It holds
// only the symbols in the window and a few around it, and moves only while it is on the stage.
class ReelView : public Object, public virtual IReelView {
    CLASS(scriptable)
public:
    void init(int reelNumber, int lineCount, Ref<ISymbolBitmapRepository> repository,
        Ref<SlotReelViewLayoutDefinition> definition, Ref<SpinProperties> spinProperties, bool filtersAllowed) override;
    PROPERTY void setSpinProperties(Ref<SpinProperties> spinProperties) override;
    // For the symbols that come from now on.
    PROPERTY virtual Ref<IReelSpin3D> spin3D() { return _spin3D; }
    PROPERTY virtual void setSpin3D(Ref<IReelSpin3D> spin3D) { _spin3D = std::move(spin3D); }
    void changeStrip(Ref<SymbolList> strip) override;

    void drawSymbolsForFirstTime(int lineNumber = -1) override;
    void setResult(Ref<ResultStrip> resultStrip) override;
    // Not decorated.
    virtual Ref<ReelSymbol> addSymbolToTop(Ref<SymbolId> symbolId);

    void prepareToSpin() override;
    void startSpin(Ref<SymbolList> padSymbols, int lineNumber) override;
    void changeMaxSpinSpeed(double targetSpeed, double durationSeconds = 0, Ref<EasingMethod> easeMethod = nullptr,
        Ref<List<double>> easeParams = nullptr) override;
    void stopWithResult(Ref<ResultStrip> resultStrip) override;
    void markAsStopped() override;
    // Abandons the spin where it is; nobody is told.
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
    // Its own list, the top one first.
    virtual Ref<List<Ref<ReelSymbol>>> getVisibleSymbols() { return visibleSymbols; }

    void addReelSymbolDecorator(Ref<IReelSymbolDecorator> decorator) override;
    void removeReelSymbolDecorator(Text id) override;

    void destroy() override;

    // Spin properties that are too fast are an error then, not only a line in the log.
    bool devMode = false;
    double spinSpeed = 0;
    // Of the top symbol, while the reel eases into place.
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
    // A clip to bounce by, instead of the room's.
    virtual Text getBounceOverrideFqdn();

    // What moves the reel in each frame from now on; null is nothing.
    void setFrameStep(Function<void()> step);

    int _reelNumber = 0;
    int lineCount = 0;
    Ref<SlotReelViewLayoutDefinition> definition;
    Ref<ISymbolBitmapRepository> repository;
    Ref<SpinProperties> _spinProperties;
    Ref<IReelStrip> _reelStrip;
    // Null while it spins freely.
    Ref<ResultStrip> resultStrip;
    Ref<Container> symbolContainer;
    Ref<List<Ref<ReelSymbol>>> visibleSymbols;
    double symbolPaddedHeight = 0;
    // Below the first, a symbol is missing above the top one; at the second, a symbol leaves.
    int visibleSymbolsTopLimit = -40;
    int visibleSymbolsBottomLimit = 0;

private:
    void checkSpinProperties();
    // A stopping reel takes in one symbol a frame: faster than that, it would show holes.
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
    // Nothing moves it any more, and nobody is told.
    void halt();

    Ref<ReelSpinningStatus> _status;
    Function<void()> _frameStep;
    // More than one after a drawing that begins inside a tall symbol.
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
