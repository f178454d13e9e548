#pragma once

#include "common/tasks/AbstractTask.h"

class HiddenObjectsContainer;
class HiddenObjectsMiniGameData;
class HiddenObjectsObject;
class HiddenObjectsObjectClaimResponse;
class MiniGameSounds;

// Shows a hidden object for some seconds, and pays the player who touches it. The task always completes and never
// reports an error.
class HiddenObjectsObjectOnScreenTask : public AbstractTask {
    CLASS()
public:
    HiddenObjectsObjectOnScreenTask(Ref<HiddenObjectsMiniGameData> data, Ref<HiddenObjectsContainer> container);

    void cancel() override { dispose(); }
    void dispose();

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onLoaded();
    void reveal();
    void placeObject();
    void onRevealed();
    void onTimeout();
    void onClicked();
    void onClaimed(Ref<HiddenObjectsObjectClaimResponse> response);
    void onWinAnimationComplete();
    void win();
    void giveUp(Text reason);
    void end();

    Ref<HiddenObjectsMiniGameData> _data;
    Ref<HiddenObjectsContainer> _container;
    Ref<HiddenObjectsObject> _object;
    Ref<MiniGameSounds> _sounds;
    unsigned _hideTimeoutId = 0;
    bool _ownsContainer = false;
    Ref<HiddenObjectsObjectClaimResponse> _claimResponse;
    bool _isWinAnimationComplete = false;
};
