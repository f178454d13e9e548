#pragma once

#include "ui/minigame/AbstractMiniGameTask.h"

class FeatureBarMiniGameData;
class WaitingPopup;

// The button that a FeatureBarMiniGameTask adds to a feature bar (a column of buttons at the side of the screen). It
// opens the popup of the feature. A new button replaces the previous one.
class FeatureBarMiniGameEntry : public Object {
    CLASS()
public:
    static constexpr const char* VIEW_ID = "FeatureBarMiniGameTask";

    explicit FeatureBarMiniGameEntry(Ref<FeatureBarMiniGameData> data) : _data(std::move(data)) {}

    // Loads the button's package, and adds the button to the feature bar. If the feature's popup is to open at once,
    // loads the popup's package too.
    void activate();
    bool isLoading() const { return _isLoading; }
    bool isPlaced() const { return bool(_clip); }
    // Dispatched when the button has been added, or when it couldn't be loaded.
    const Ref<Signal<>> activated = make<Signal<>>();

private:
    void onLoaded();
    void onLoadError(Text failure);
    void endLoading();
    void place();
    void openPopup();
    void uninstall();

    const Ref<FeatureBarMiniGameData> _data;
    Ref<WaitingPopup> _waitingPopup;
    Ref<RaraClip> _clip;
    bool _isLoading = false;
};

// Announces a feature that the server has made available, and adds a button for it to a feature bar at the side of the
// screen.
class FeatureBarMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    void executeWithoutPopupImpl(Ref<ITask>) override { activate(); }

protected:
    void grantImpl() override;

private:
    void activate();
    void onActivated();

    Ref<FeatureBarMiniGameData> _data;
    Ref<FeatureBarMiniGameEntry> _entry;
};
