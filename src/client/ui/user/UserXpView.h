#pragma once

#include "common/gui/Destroyable.h"
#include "ui/topbar/ITopBarView.h"

class ITextField;
class SmartButton;
class UserXpBurningManager;
class UserXpInfoPopup;

// Switches the clip of an XP promotion, during which players earn more XP, between the promotion's name and its
// percentage. Ends when the clip is removed from the stage.
class XpPromotionHintsToggleHelper : public Object {
    CLASS()
public:
    static void install(Ref<RaraClip> view) { make<XpPromotionHintsToggleHelper>(view)->start(); }
    explicit XpPromotionHintsToggleHelper(Ref<RaraClip> view) : _view(std::move(view)) {}

    void start();

private:
    void showPercent();
    void showFeature();

    Ref<RaraClip> _view;
};

// Shows the player's level in the top bar, and the progress to the next one.
class UserXpView : public Object, public virtual Destroyable, public virtual IXpLevelView {
    CLASS()
public:
    void processTopBar(Ref<RaraClip> topBar);
    // Disconnects the view from its clip. It can be connected to another one later.
    void destroy() override;
    ON_DESTROY void destroyByContext() { destroy(); }

    PROPERTY Ref<RaraClip> component() const { return _component; }
    Ref<ITask> getHighlightVisibilityTask(bool visible);
    Ref<RaraClip> getLevelUpHighlightClip() override { return _component; }
    Ref<Container> getLevelUpMessageHolder() override;

private:
    void initInfoButton();
    void openInfoPopup();
    void closeInfoPopup();

    // Prepares the clip for the current situation: if an XP promotion is running, the clip looks different and has
    // different parts.
    void refresh();
    void replacePromotionView();
    void showTimeLeft(Text timeLeft);

    // Shows a new score. If the player has completed a level and `stayInLevel` is true, that level remains visible with
    // a full bar, until the function is called again with `stayInLevel` set to false.
    void onScoreUpdated(double score, bool levelAdvanced, bool stayInLevel);
    void showScore(double score, bool levelAdvanced, bool stayInLevel);
    void advanceBar(int frame);
    void slideBar(int frame, int levelNumber);
    void showLevel(int levelNumber);
    void showGain(double gain);

    Ref<RaraClip> _topBar, _component, _progressBar, _deltaScoreHolder;
    Ref<ITextField> _levelLabel, _percentLabel, _promotionTimer;
    Ref<SmartButton> _infoButton;
    Ref<UserXpBurningManager> _burning;
    Ref<UserXpInfoPopup> _infoPopup;
    double _lastScore = -1;
    bool _firstDisplay = true;
};
