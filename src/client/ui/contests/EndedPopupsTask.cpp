/*
 * Shows waiting results in a chain: showNext() opens a popup, its complete or error signal leads
 * to onPopupEnded(), and that schedules the next one or finishes. The shared _running marks the
 * task at work, and wantsToStart() refuses while it is set, so finishing, cancelling and
 * restarting the application all clear it.
 */
#include "ui/contests/EndedPopupsTask.h"

#include "common/ApplicationRestartSignal.h"
#include "common/utils/TimeoutHelper.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "ui/application/ApplicationGameView.h"

static constexpr int kPauseBetweenPopupsMs = 500;

bool EndedPopupsTask::suitsCurrentView() const
{
    return ApplicationGameView::currentView() != ApplicationGameView::RoomLoader;
}

bool EndedPopupsTask::canShow() const { return suitsCurrentView() && !BaseMessagePopup::hasOpenModalWindow(); }

bool EndedPopupsTask::wantsToStart(Ref<ExecutionContext>) { return !_running && hasPending() && canShow(); }

void EndedPopupsTask::executeImpl(Ref<ExecutionContext>)
{
    _running = this;
    ApplicationRestartSignal::signal()->addOnce(&EndedPopupsTask::forgetRunning);
    showNext();
}

void EndedPopupsTask::showNext()
{
    // The player may have opened another screen during the pause. The remaining results are shown later.
    _popup = canShow() ? takeNextPopup() : nullptr;
    if (!_popup)
        return finish();
    _popup->getCompleteSignal()->addOnce(this, &EndedPopupsTask::onPopupEnded);
    _popup->getErrorSignal()->addOnce(this, &EndedPopupsTask::onPopupEnded);
    _popup->show();
}

void EndedPopupsTask::onPopupEnded()
{
    // Emptying _popup first makes the second of the two signals harmless if both arrive.
    auto popup = std::exchange(_popup, nullptr);
    if (!popup)
        return;
    if (goesOnAfter(popup))
        TimeoutHelper::invokeLater({this, &EndedPopupsTask::showNext}, kPauseBetweenPopupsMs);
    else
        finish();
}

void EndedPopupsTask::finish()
{
    forgetRunning();
    dispatchComplete();
}

void EndedPopupsTask::cancel()
{
    endCallbacks(this);
    // A different task may be the one at work, and its mark must stay.
    if (_running == this)
        forgetRunning();
}
