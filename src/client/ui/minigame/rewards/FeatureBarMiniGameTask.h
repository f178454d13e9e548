#pragma once

#include "ui/minigame/AbstractMiniGameTask.h"

class FeatureBarMiniGameData;
class WaitingPopup;

// The entry that a FeatureBarMiniGameTask adds to a feature bar. It opens the feature's popup. A new entry replaces the
// previous one.
class FeatureBarMiniGameEntry : public Object {
    CLASS()
public:
    static constexpr const char* VIEW_ID = "FeatureBarMiniGameTask";

    explicit FeatureBarMiniGameEntry(Ref<FeatureBarMiniGameData> data) : _data(std::move(data)) {}

    // Loads the package of the entry, and also that of the popup if the popup is to open at once.
    void activate();
    bool isLoading() const { return _isLoading; }
    bool isPlaced() const { return bool(_clip); }
    // Dispatched when the entry has been added, or when it couldn't be loaded.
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

// Announces a scheduled feature, and adds an entry for it to a feature bar.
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
