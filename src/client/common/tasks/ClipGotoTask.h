#pragma once

#include "common/tasks/AbstractTask.h"

class RaraClip;

// Stops a clip at a label, or at its current frame if there is no label.
class ClipGotoTask : public AbstractTask {
    CLASS()
public:
    explicit ClipGotoTask(Ref<RaraClip> clip, Text label = nullptr) : _clip(std::move(clip)), _label(std::move(label))
    {
    }

    PROPERTY void setAdditionalFunction(AnyFunction function) { _additionalFunction = std::move(function); }
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<RaraClip> _clip;
    Text _label;
    AnyFunction _additionalFunction;
};
