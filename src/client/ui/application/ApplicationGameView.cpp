/*
 * Stores the new screen before announcing it; setting the same screen again announces nothing.
 */
#include "ui/application/ApplicationGameView.h"

#include "GameSignals.h"

void ApplicationGameView::setCurrentView(Ref<ApplicationGameView> view)
{
    if (view == _currentView)
        return;
    _currentView = view;
    GameSignals::instance->gameViewChanged->dispatchInTurns();
}
