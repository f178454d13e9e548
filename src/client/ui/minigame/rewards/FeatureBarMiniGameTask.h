#pragma once

#include "ui/minigame/AbstractMiniGameTask.h"

class FeatureBarMiniGameData;
class WaitingPopup;

// The entry that a FeatureBarMiniGameTask leaves in a feature bar. It opens the feature's popup; a later one takes its
// place.
class FeatureBarMiniGameEntry : public Object {
    CLASS()
public:
    static constexpr const char* VIEW_ID = "FeatureBarMiniGameTask";

    explicit FeatureBarMiniGameEntry(Ref<FeatureBarMiniGameData> data) : _data(std::move(data)) {}

    // Loads its package, and that of the popup if that is to open at once.
    void activate();
    bool isLoading() const { return _isLoading; }
    bool isPlaced() const { return bool(_clip); }
    // Also when it could not be loaded.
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

// Announces a scheduled feature, and gives it an entry in a feature bar.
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
