/*
 * Collects pages and their buttons by name into two parallel lists, then shows the page at index
 * 0. Clicks and selectTabByName() both go through moveToTab(), which sets the state of every page
 * and button anew.
 */
#include "common/gui/TabbedPane.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/DestroyUtils.h"
#include "starpak/ui/RaraClip.h"

TabbedPane::TabbedPane(Ref<Container> component, Text prefix)
{
    for (int i = 0; i < MAX_TABS; ++i) {
        Text name = prefix + i;
        auto tab = ContainerUtils::fishClip(component, name);
        // The numbering must have no gaps: with "tab0" and "tab2", only "tab0" is found.
        if (!tab)
            break;
        auto button = ContainerUtils::fishSmartButton(component, name + "Button");
        if (!button)
            throw Error("TabbedPane - '" + name + "' has no '" + name + "Button'");
        button->clicked()->add(this, [this, i] { moveToTab(i); });
        _tabs->push(tab);
        _buttons->push(button);
    }
    // Does nothing if no page was found, since index 0 is then out of range.
    moveToTab(0);
}

void TabbedPane::moveToTab(int tabIndex)
{
    if (tabIndex < 0 || tabIndex >= _tabs->size())
        return;
    for (int i = 0; i < _tabs->size(); ++i) {
        bool isChosen = i == tabIndex;
        auto button = (*_buttons)[i];
        bool staysVisible = button->raraClip()->hasLabel(SmartButton::DISABLED_FRAME);
        (*_tabs)[i]->setVisible(isChosen);
        button->setVisible(staysVisible || !isChosen);
        if (staysVisible)
            button->setEnabled(!isChosen);
    }
}

void TabbedPane::selectTabByName(Text tabName)
{
    for (int i = 0; i < _tabs->size(); ++i)
        if ((*_tabs)[i]->getClientProperty("tab_name", "").toText() == tabName) {
            // The first match wins. Without a match, the current page stays.
            moveToTab(i);
            return;
        }
}

void TabbedPane::destroy()
{
    // Destroys the buttons but not the pages. With the lists empty, moveToTab() does nothing.
    DestroyUtils::destroyAll(_buttons);
    _buttons->clear();
    _tabs->clear();
}
