#pragma once

#include "common/gui/Destroyable.h"
#include "ui/application/layout2/ILayoutComponent.h"

class CountdownTimer;
class FeatureSign;
class LingoJackpotData;
class LingoJackpotSymbol;
class NumberTickupHelper;
class RaraClip;

// A lingo jackpot in the room: in its feature bar, or else where the layout puts it. It goes when its time is up, or
// a spin no longer tells of it.
//
// Its clip "com.orvanta.lingojackpot.View" may have a "winSoFarLabel", an "endsInLabel" in an "endsInHolder", the
// labels
// "#Win" and "#Hide", and for each symbol a clip "symbol_" and its name: with "#Missing", "#Complete", a
// "matchesLabel", and a "flash" that plays "#Show".
class LingoJackpotView : public Object, public virtual ILayoutComponent, public virtual Destroyable {
    CLASS()
public:
    explicit LingoJackpotView(Ref<LingoJackpotData> jackpotData) : _jackpotData(std::move(jackpotData)) {}
    void init();
    void destroy() override;

    PROPERTY double jackpotId() const;
    // What it shows.
    PROPERTY Ref<LingoJackpotData> jackpotData() const { return _jackpotData; }
    // Null for a jackpot without art.
    PROPERTY Ref<RaraClip> mainView() const { return _view; }
    // Null where the art has none.
    Ref<RaraClip> findSymbolClip(Text symbolName) const;

    void show(Ref<LingoJackpotData> jackpotData);
    // After its win: no symbol is matched, and the prize is the seed.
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
    void endIfGone();
    void end();
    void onHidden();

    Ref<LingoJackpotData> _jackpotData;
    Ref<RaraClip> _view;
    Ref<DisplayObject> _bounds;
    Ref<IOrvixLayoutConfiguration> _layoutConfiguration;
    Ref<FeatureSign> _sign;
    Ref<NumberTickupHelper> _prize;
    Ref<CountdownTimer> _countdown;
    // By symbol name, as they are shown.
    const Ref<Map<Text, int>> _matches = make<Map<Text, int>>();
    bool _hasEnded = false;
};
