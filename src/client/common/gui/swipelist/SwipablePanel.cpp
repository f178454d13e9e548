/*
 * Gives a page its default behaviour: it is shown unless an aspect hook decides otherwise, and its
 * buttons are unresponsive while the list moves.
 */
#include "common/gui/swipelist/SwipablePanel.h"

#include "common/gui/ButtonsDisabler.h"
#include "common/gui/swipelist/SwipableList.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"

bool SwipablePanel::shouldDisplayPanel()
{
    return notifyAspect<"SwipablePanel.shouldDisplayPanel", bool>(this).value_or(true);
}

void SwipablePanel::onMovingStateChanged2(bool isMoving)
{
    // A second start in a row keeps the existing disabler instead of creating another.
    if (!isMoving)
        _buttonsDisabler = DestroyUtils::destroy(_buttonsDisabler);
    else if (!_buttonsDisabler && component())
        _buttonsDisabler = ButtonsDisabler::create(component())->makeButtonsUnresponsive();
}

void SwipablePanel::configPanel(Ref<SwipableList> swipableList, int panelIndex)
{
    _swipableList = swipableList;
    _panelIndex = panelIndex;
    doPrivateConfigPanel();
}

// Needs configPanel() first, because the list is null until then.
bool SwipablePanel::isPanelVisible() { return _swipableList->isPanelVisible(_panelIndex); }
