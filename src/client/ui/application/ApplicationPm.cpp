/*
 * Shows or hides a view by the test-player flag, setting visibility and alpha (1 or 0) together;
 * objects without a view are ignored.
 */
#include "ui/application/ApplicationPm.h"

#include "common/gui/SmartButton.h"
#include "platform/display/DisplayObject.h"

void ApplicationPm::onlyForTestUsers(Value object)
{
    auto button = object.as<SmartButton>();
    auto view = button ? button->displayObject() : object.as<DisplayObject>();
    if (!view)
        return;
    bool shown = instance->devModeOrTestPlayer();
    view->setVisible(shown);
    view->setAlpha(shown);
}
