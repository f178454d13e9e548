#pragma once

#include "common/tasks/AbstractTask.h"
#include "gpu/AvailabilityLevel.h"

class DynamicAssetType;
class LazyFeature;
class TaskRace;

// Loads the packages that are needed right after the login. Those of the top bar and other permanent parts of the
// screen go to the GPU; those of popups that may open next are only stored on the disk.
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

    // Adds a package that must be loaded. If it is added twice, it is loaded once, and the higher of the two levels
    // counts.
    virtual void addRaraPak(Text url, Ref<AvailabilityLevel> level);
    virtual void addRaraPaksByLazyFeature(Ref<LazyFeature> feature, Ref<AvailabilityLevel> level);
    virtual void addDynamicContents(Ref<DynamicAssetType> type, Ref<AvailabilityLevel> level);
    virtual void addPromotionMiniGamePaks();
    virtual void addDailyBonusIfNeeded();
    // Adds the packages of the popups that invite the player to connect to Facebook.
    virtual void addFacebook() {}

private:
    void addAll();
    void addBars();
    void addPiggyBanks();
    void addTutorial();
    void addLoginPopups();

    int _startTime = 0;
    Ref<Map<Text, Ref<AvailabilityLevel>>> _levels = make<Map<Text, Ref<AvailabilityLevel>>>();
    Ref<TaskRace> _loading;
};

// Loads the packages that are needed right after the login, including the popups for connecting to Facebook.
class MobileAppLaunchRaraPakTask : public AppLaunchRaraPakTask {
    CLASS()
protected:
    void addFacebook() override;
    void onRaraPakLoadComplete() override;
};
