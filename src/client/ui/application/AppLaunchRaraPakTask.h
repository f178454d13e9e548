#pragma once

#include "common/tasks/AbstractTask.h"
#include "gpu/AvailabilityLevel.h"

class DynamicAssetType;
class LazyFeature;
class TaskRace;

// Loads the packages that the player needs first: those of the lobby's frame up to the GPU, those of the popups that
// may greet him to the disk.
class AppLaunchRaraPakTask : public AbstractTask {
    CLASS()
public:
    void cancel() override;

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
    void addAll();
    void addBars();
    void addPiggyBanks();
    void addTutorial();
    void addGreetings();

    int _startTime = 0;
    Ref<Map<Text, Ref<AvailabilityLevel>>> _levels = make<Map<Text, Ref<AvailabilityLevel>>>();
    Ref<TaskRace> _loading;
};

class MobileAppLaunchRaraPakTask : public AppLaunchRaraPakTask {
    CLASS()
protected:
    void addFacebook() override;
    void onRaraPakLoadComplete() override;
};
