#pragma once

#include "common/tasks/AbstractTask.h"

class RaraClip;
class TriviaMiniGameData;

// Shows the category of a quiz's first question: turns the clip "categoryWheel" until this category is at the top. The
// wheel's slices "category0", "category1" ... are arranged clockwise from the top, and show the categories in turn.
class TriviaIntroWheelTask : public AbstractTask {
    CLASS()
public:
    TriviaIntroWheelTask(Ref<RaraClip> mainView, Ref<TriviaMiniGameData> data);
    void cancel() override { endCallbacks(this); }

protected:
    void executeImpl(Ref<ExecutionContext>) override;

private:
    void onStopped(Text category);

    const Ref<RaraClip> _mainView;
    const Ref<TriviaMiniGameData> _data;
};
