#pragma once

#include "common/gui/Destroyable.h"
#include "ui/application/layout2/ILayoutComponent.h"

class ComponentLayoutConfiguration;
class CountdownTimer;
class FeatureSign;
class FireJackpot;
class FireJackpotConfiguration;
class FireJackpotReward;
class FireJackpotRewardView;
class FireJackpotSounds;
class IDollarBallView;
class RaraClip;
class RaraPak;
class SmartButton;
class TimeoutInfo;

// The title clip "indicationTitle" of a fire jackpot, which plays "#PlayIdle" at regular intervals.
class FireJackpotTitleView : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit FireJackpotTitleView(Ref<RaraClip> view);
    void init();
    void moveToFront();
    void destroy() override;

    bool enabled = false;

private:
    void scheduleIdle();
    void playIdle();

    Ref<RaraClip> _view, _title;
    int _idleIntervalMs = 0;
    Ref<TimeoutInfo> _timeout;
};

// Shows a fire jackpot and its rewards in the room: in a holder of the main stage, or else in a feature bar, or else
// where the layout puts it. It is built in two phases, because its package can be loaded after the room has opened.
class FireJackpotView : public Object, public virtual ILayoutComponent, public virtual Destroyable {
    CLASS()
public:
    explicit FireJackpotView(Ref<FireJackpot> fireJackpot);

    // Begins to build the view. The jackpot's package may not be loaded yet. Returns false if the jackpot has no
    // package for the room.
    bool init();
    // Completes the view when the jackpot's package is loaded. Does nothing when called again.
    void initOnPakLoaded();
    // Removes the loading animation, because the package couldn't be loaded.
    void stopWaitingForPak();
    void setVisibility(bool visible);
    void destroy() override;

    // Returns the first view for the reward with this name, or null if there is none.
    Ref<FireJackpotRewardView> findRewardViewByProgramName(Text programName);
    Ref<IDollarBallView> findDollarBallView(Text programName);

    PROPERTY Ref<FireJackpot> fireJackpot() const { return _fireJackpot; }
    // The view's clip, its settings and its parts. All are null until the jackpot's package is loaded.
    PROPERTY Ref<RaraClip> component() const { return _view; }
    PROPERTY Ref<FireJackpotConfiguration> fireJackpotConfiguration() const { return _configuration; }
    PROPERTY Ref<FireJackpotSounds> sounds() const { return _sounds; }
    PROPERTY Ref<FireJackpotTitleView> titleView() const { return _titleView; }
    PROPERTY Ref<SmartButton> loginPopupButton() const { return _loginPopupButton; }

    PROPERTY Ref<DisplayObject> view() override;
    PROPERTY Rectangle viewBounds() override;
    PROPERTY Ref<IOrvixLayoutConfiguration> layoutConfiguration() override;
    void prepareLayoutComponent() override;
    void layoutComponent(Ref<Dimension>, Ref<Insets>) override {}
    void postLayout() override {}

private:
    void initRewardIndications_firstPhase();
    void initRewardIndications();
    void validateWinPopupPaksUrl();
    bool hasAnyWinPopup(Ref<FireJackpotReward> reward);
    void putIntoFeatureBar(Ref<RaraClip> clip);
    void place();
    void initParts();
    void initDollarBallViews();
    void initLoginPopupButton();
    void onLoginPopupButtonClicked();
    void initTimer();
    void onTimerReached();
    void initOpenDynamicAssetPopupButton();
    void onAnimationComplete();

    const Ref<FireJackpot> _fireJackpot;
    Ref<RaraPak> _pak;
    Ref<RaraClip> _view;
    Ref<DisplayObject> _bounds;
    Ref<ComponentLayoutConfiguration> _layoutConfiguration;
    Ref<FeatureSign> _featureBarEntry;
    const Ref<List<Ref<FireJackpotRewardView>>> _rewardViews = make<List<Ref<FireJackpotRewardView>>>();
    const Ref<List<Ref<IDollarBallView>>> _dollarBallViews = make<List<Ref<IDollarBallView>>>();
    Ref<FireJackpotTitleView> _titleView;
    Ref<FireJackpotConfiguration> _configuration;
    Ref<FireJackpotSounds> _sounds;
    Ref<SmartButton> _loginPopupButton, _dynamicAssetButton;
    Ref<CountdownTimer> _countdown;
    bool _initialized = false;
};
