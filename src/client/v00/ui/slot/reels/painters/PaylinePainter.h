#pragma once

#include "common/tasks/AbstractTask.h"
#include "v00/ui/slot/reels/painters/UninstalledTask.h"

class IPaylinesView;

// Draws a bet line until it is uninstalled; nothing for a line that the machine does not have. It completes at once.
class PaylinePainter : public AbstractTask, public virtual UninstalledTask {
    CLASS()
public:
    // The view may be null.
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
