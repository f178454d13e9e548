#pragma once

#include "common/tasks/AbstractTask.h"

class ExecutionContext;
class RaraClip;

// Lets copies of a clip fly from where it stands, one after the other: to the object that its client property "target"
// names on the screen, or else out at the top. The clip itself is hidden.
class FlyingClipTask : public AbstractTask {
    CLASS()
public:
    // The function is given each copy before it leaves.
    FlyingClipTask(Ref<RaraClip> pattern, int count, Function<void(Ref<RaraClip>)> dress = nullptr);

    // Milliseconds between the last arrival and the end.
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
