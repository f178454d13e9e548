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
    // Shows the snapshot, and then gives the word back to the table's driver.
    virtual void processGameData(Ref<RouletteProcessedObject> processedObject) = 0;
};

// One run of steps for each snapshot. A step that fails is left out: the table goes on.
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
    // That of the latest snapshot.
    Ref<TaskSequence> _run;
};
