#pragma once

#include "common/tasks/AbstractTask.h"

class ExecutionContext;
class RaraClip;

// Hides a clip and lets copies of it fly away from there, one after the other. They fly to the object that the clip's
// client property "target" names, or to the top of the screen if there is none.
class FlyingClipTask : public AbstractTask {
    CLASS()
public:
    // `pattern` is the clip to copy, and `count` the number of copies. `dress` is called with each copy before it
    // flies, to fill its texts for example.
    FlyingClipTask(Ref<RaraClip> pattern, int count, Function<void(Ref<RaraClip>)> dress = nullptr);

    // How long the task waits after the last copy has arrived, before it completes, in milliseconds.
    int preCompleteDelay = 0;
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Point target() const;
    void end();

    const Ref<RaraClip> _pattern;
    const int _count;
    const Function<void(Ref<RaraClip>)> _dress;
    std::vector<Ref<RaraClip>> _copies;
};
