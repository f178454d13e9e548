#pragma once

#include "common/tasks/TaskSequence.h"

class RaraClip;
class RouletteGameData;
class RouletteProcessedObject;
class SoundDefinition;

// Shows the likes that players have received since the last update.
class RouletteSendLikesTask : public AbstractTask {
    CLASS()
public:
    explicit RouletteSendLikesTask(Ref<RouletteGameData> gameData) : _gameData(std::move(gameData)) {}

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<RouletteGameData> _gameData;
};

// Updates features outside the game, such as piggy banks, with the data in the server's response.
class RouletteProcessMetaFeaturesTask : public AbstractTask {
    CLASS()
public:
    explicit RouletteProcessMetaFeaturesTask(Ref<RouletteProcessedObject> answer) : _answer(std::move(answer)) {}

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<RouletteProcessedObject> _answer;
};

// Shows the end of the current game: the wheel spins, lost chips are swept away, and the winners are paid.
//
// A spin is a clip that tells when it is complete, and is put into the stage's "wheelHolder". Its ball always ends in
// the topmost pocket of its "pockets", which are turned beforehand: their property "order" lists the numbers, clockwise
// from the top. Its "numberHolder" is given the number. The stage's "table", if there is one, plays "#Aside" when the
// wheel comes and "#Back" when it goes.
class RouletteResultTask : public TaskSequence {
    CLASS()
public:
    RouletteResultTask();
    void cancel() override;

private:
    Ref<ITask> spinWheel();
    void showNumber();
    void removeWheel();
    void pay();

    Ref<RouletteGameData> _gameData;
    Ref<RaraClip> _wheel, _table;
    Ref<SoundDefinition> _rolling;
};
