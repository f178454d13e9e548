#pragma once

#include "common/tasks/AbstractTask.h"
#include "v00/ui/slot/reels/painters/UninstalledTask.h"

class IPaylinesView;

// Shows a bet line until it is uninstalled, or nothing if the machine doesn't have that line. The task itself completes
// at once.
class PaylinePainter : public AbstractTask, public virtual UninstalledTask {
    CLASS()
public:
    // Creates a painter for the line with this number. `paylinesView` draws the lines; if it is null, nothing is shown.
    PaylinePainter(Ref<IPaylinesView> paylinesView, int betLineNumber, int colorIndex)
        : _paylinesView(std::move(paylinesView)), _betLineNumber(betLineNumber), _colorIndex(colorIndex)
    {
    }

    void uninstall() override;
    void cancel() override { uninstall(); }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<IPaylinesView> _paylinesView;
    const int _betLineNumber, _colorIndex;
};
