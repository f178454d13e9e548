#pragma once

#include "runtime/Runtime.h"

class IRouletteMainStage;
class ITask;
class RouletteGameData;
class RouletteProcessedObject;
class RouletteRoomPm;
class RouletteRoomSignals;
class TaskSequence;
class UserPm;

class IRouletteResultHandler : public Interface {
    INTERFACE()
    // Shows the new state of the game. Then asks the RouletteRoomPm for the next state, or to acknowledge a completed
    // game.
    virtual void processGameData(Ref<RouletteProcessedObject> processedObject) = 0;
};

// Runs a sequence of steps for each new state of the game. A step that fails is skipped, so that the game never stops.
class RouletteResultHandler : public Object, public virtual IRouletteResultHandler {
    CLASS()
public:
    ON_INIT void init();
    ON_DESTROY void destroy();

    void processGameData(Ref<RouletteProcessedObject> processedObject) override;

protected:
    virtual Ref<ITask> createRouletteSpinTask();
    virtual Ref<ITask> createLevelUpTask(Ref<RouletteGameData> gameData);
    PROPERTY virtual Ref<IRouletteMainStage> rouletteMainStage();

private:
    void appendSteps(Ref<RouletteProcessedObject> processedObject);
    void showExperience(Ref<Signal<>> completeSignal, Ref<RouletteGameData> gameData);
    void endFlow(Ref<RouletteGameData> gameData);
    void onBetLevelChanged();

    INJECT Ref<RouletteRoomPm> _roomPm;
    INJECT Ref<RouletteRoomSignals> _signals;
    INJECT Ref<UserPm> _userPm;
    // The sequence of steps that shows the latest state of the game.
    Ref<TaskSequence> _run;
};
