/*
 * Switches between contents that are placed in a container one at a time. moveToTab() updates the
 * buttons, hides the old content and then shows the new one. The callbacks of a content may call
 * moveToTab() again, so the steps check whether a newer move has replaced them.
 */
#include "common/gui/TabbedPane2.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TabbedPane.h"
#include "common/utils/DestroyUtils.h"
#include "starpak/ui/RaraClip.h"

// The client property in which the container holds the visible content.
static constexpr const char* kShown = "tabContent";

TabbedPane2::TabbedPane2(Ref<RaraClip> component, Text prefix)
    : _component(component), _tabsContainer(component->fishRaraClip("tabsContainer"))
{
    // Empties the container, so that nothing from the art stays beside the contents.
    if (_tabsContainer)
        _tabsContainer->removeChildren();
    for (int i = 0; i < TabbedPane::MAX_TABS; ++i) {
        Text name = prefix + i;
        auto button = component->fishSmartButton(name + "Button");
        if (!button)
            break;
        button->clicked()->add(this, [this, i] { moveToTab(i); });
        _buttons->push(button);
        // Added even if it is null, so that the same index fits both the button and the clip.
        _tabs->push(component->fishRaraClip(name));
    }
}

void TabbedPane2::addTabContent(Ref<ITabContent> tabContent) { _contents->push(tabContent); }

void TabbedPane2::moveToInitialTab() { moveToTab(_component->getClientProperty("initialTabIndex", 0).toInt()); }

void TabbedPane2::moveToTab(int tabIndex)
{
    if (tabIndex < 0 || tabIndex >= _buttons->size())
        return;
    for (int i = 0; i < _buttons->size(); ++i) {
        (*_buttons)[i]->setVisible(i != tabIndex);
        if (auto tab = (*_tabs)[i])
            tab->setVisible(i == tabIndex);
    }
    // Without a container, only the buttons and the clips "tab0" and so on are switched.
    if (!_tabsContainer)
        return;
    // If afterHidden() calls moveToTab() during move 1, _moves becomes 2. The outer call then sees
    // that 1 is outdated and leaves the newer content in place.
    int move = ++_moves;
    hideContent();
    // The content may have switched to another tab.
    if (move == _moves && tabIndex < _contents->size())
        showContent((*_contents)[tabIndex]);
}

Ref<ITabContent> TabbedPane2::shownContent() const
{
    return _tabsContainer->getClientProperty(kShown).to<Ref<ITabContent>>();
}

void TabbedPane2::hideContent()
{
    auto content = shownContent();
    if (!content)
        return;
    // Removed before afterHidden() is called, so that a move made from there doesn't hide the same
    // content again.
    _tabsContainer->removeClientProperty(kShown);
    GuiUtils::removeFromParent(content->component());
    turn([&] { content->afterHidden(); });
}

void TabbedPane2::showContent(Ref<ITabContent> content)
{
    // Set before beforeShow() is called, so that a move made from there finds this content and
    // hides it. The content then gets afterHidden() without tabShown().
    _tabsContainer->putClientProperty(kShown, content);
    content->beforeShow();
    // The content may have switched to another tab.
    if (shownContent() != content)
        return;
    _tabsContainer->addChild(content->component());
    content->tabShown();
}

void TabbedPane2::destroy()
{
    DestroyUtils::destroyAll(_buttons);
    DestroyUtils::destroyAll(_contents);
    _buttons->clear();
    _contents->clear();
    _tabs->clear();
}
