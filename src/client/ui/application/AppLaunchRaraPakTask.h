#pragma once

#include "common/tasks/AbstractTask.h"

class AvailabilityLevel;
class DynamicAssetType;
class LazyFeature;

// Loads the packages that the player needs first. Those of the lobby and its bars are ready on the GPU when it ends,
// those of the popups that may greet the player on the disk.
class AppLaunchRaraPakTask : public AbstractTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;

    virtual void beforeStart() {}
    virtual void start();
    virtual void onRaraPakLoadComplete();
    virtual void onLoadError(Text text);

    // A package that is asked for twice is loaded once, to the higher level.
    virtual void addRaraPak(Text url, Ref<AvailabilityLevel> level);
    virtual void addRaraPaksByLazyFeature(Ref<LazyFeature> feature, Ref<AvailabilityLevel> level);
    virtual void addDynamicContents(Ref<DynamicAssetType> type, Ref<AvailabilityLevel> level);
    virtual void addPromotionMiniGamePaks();
    virtual void addDailyBonusIfNeeded();
    // The popups of the social network.
    virtual void addFacebook() {}

private:
    void collectPaks();
    void addTopBar();
    void addPiggyBanks();
    void addTutorialPopup();
    void addGreetings();

    int _startTime = 0;
    Ref<Map<Text, Ref<AvailabilityLevel>>> _raraPaks = make<Map<Text, Ref<AvailabilityLevel>>>();
};

class MobileAppLaunchRaraPakTask : public AppLaunchRaraPakTask {
    CLASS()
protected:
    void addFacebook() override;
    void onRaraPakLoadComplete() override;
};
