#pragma once

#include "common/gui/Destroyable.h"
#include "ui/application/layout2/ILayoutComponent.h"

class CountdownTimer;
class FeatureSign;
class LingoJackpotData;
class LingoJackpotSymbol;
class NumberTickupHelper;
class RaraClip;

// Shows a lingo jackpot in the room: in its feature bar, or else where the layout places it. The view disappears when
// the jackpot's time is up, or when a spin's response no longer contains it.
//
// Its clip "com.orvanta.lingojackpot.View" may have a "winSoFarLabel", an "endsInLabel" in an "endsInHolder", the
// labels "#Win" and "#Hide", and a clip for each symbol. The name of that clip is "symbol_" and the symbol's name. It
// has the labels "#Missing" and "#Complete", a "matchesLabel", and a "flash" that plays "#Show".
class LingoJackpotView : public Object, public virtual ILayoutComponent, public virtual Destroyable {
    CLASS()
public:
    explicit LingoJackpotView(Ref<LingoJackpotData> jackpotData) : _jackpotData(std::move(jackpotData)) {}
    void init();
    void destroy() override;

    PROPERTY double jackpotId() const;
    // The jackpot as the view shows it now.
    PROPERTY Ref<LingoJackpotData> jackpotData() const { return _jackpotData; }
    // The view's clip, or null if the jackpot has no art.
    PROPERTY Ref<RaraClip> mainView() const { return _view; }
    // Returns the clip that stands for this symbol, or null if there is none.
    Ref<RaraClip> findSymbolClip(Text symbolName) const;

    void show(Ref<LingoJackpotData> jackpotData);
    // Resets the view after a win: no symbol has been collected, and the prize is the one with which the jackpot
    // starts.
    void beginAnew();

    PROPERTY Ref<DisplayObject> view() override;
    PROPERTY Rectangle viewBounds() override;
    PROPERTY Ref<IOrvixLayoutConfiguration> layoutConfiguration() override { return _layoutConfiguration; }
    void prepareLayoutComponent() override {}
    void layoutComponent(Ref<Dimension>, Ref<Insets>) override {}
    void postLayout() override {}

private:
    void place();
    void showMatches(Ref<LingoJackpotSymbol> symbol, int matches);
    void endIfMissing();
    void end();
    void onHidden();

    Ref<LingoJackpotData> _jackpotData;
    Ref<RaraClip> _view;
    Ref<DisplayObject> _bounds;
    Ref<IOrvixLayoutConfiguration> _layoutConfiguration;
    Ref<FeatureSign> _sign;
    Ref<NumberTickupHelper> _prize;
    Ref<CountdownTimer> _countdown;
    // How often each symbol has been collected, as the view shows it, by the names of the symbols.
    const Ref<Map<Text, int>> _matches = make<Map<Text, int>>();
    bool _hasEnded = false;
};
