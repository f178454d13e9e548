/*
 * Shows a bet line in the payline view and completes at once; the line stays until uninstall()
 * hides the whole view.
 */
#include "v00/ui/slot/reels/painters/PaylinePainter.h"

#include "v00/ui/slot/reels/PaylinesView.h"

void PaylinePainter::executeImpl(Ref<ExecutionContext>)
{
    if (auto line = _paylinesView ? _paylinesView->getPaylineByBetLineNumber(_betLineNumber) : nullptr) {
        _paylinesView->setVisible(true);
        line->show(_colorIndex);
    }
    dispatchComplete();
}

void PaylinePainter::uninstall()
{
    if (_paylinesView)
        _paylinesView->setVisible(false);
}
