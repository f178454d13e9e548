/*
 * Keeps the inbox button and its tooltip in step with InboxPm. processTopBar() prepares an empty
 * holder for tooltips and stores the first message count, and each later change is compared with
 * the stored count. If it grew, a tooltip is shown, with art from the external package if one is
 * set and otherwise as a copy of the template. `_toolTip` is null while none is shown, which
 * limits the button to one at a time.
 */
#include "ui/topbar/InboxPopupButton.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "pm/InboxPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "ui/inbox/PlayerInboxPopup.h"

constexpr const char* kIndicator = "com.orvanta.inbox.NewMessageIndicator";

void InboxPopupButton::processTopBar(Ref<RaraClip> container)
{
    if (!attach(container, "inboxPopupButton"))
        return;
    initToolTipHolder();
    onTestersLongTouch([] { InboxPm::instance->togglePolling(); });
    if (InboxPm::instance)
        InboxPm::instance->inboxChanged->add(this, &InboxPopupButton::onInboxChanged);
    // Stores the first count without a tooltip, so messages that were there before aren't
    // announced as new.
    _messageCount = updateMessageCounter(button());
}

void InboxPopupButton::initToolTipHolder()
{
    auto clip = button()->raraClip();
    Point place = GuiUtils::location(clip);
    _toolTipTemplate = clip->fishRaraClip("newMessagePopup");
    if (_toolTipTemplate) {
        _toolTipTemplate->removeAll();
        _toolTipTemplate->setVisible(false);
        // The template's position is relative to the button, but the holder becomes the button's
        // sibling. A button at (100, 20) with a template at (5, 30) puts it at (105, 50).
        place = {place.x + _toolTipTemplate->x(), place.y + _toolTipTemplate->y()};
    }
    _toolTipHolder = GuiUtils::empty();
    GuiUtils::addChildAtLocation(clip->parent(), _toolTipHolder, place);
}

void InboxPopupButton::destroy()
{
    TopBarEntry::destroy();
    GuiUtils::removeFromParent(_toolTipHolder);
    _toolTipTemplate = _toolTipHolder = _toolTip = nullptr;
}

void InboxPopupButton::onClicked()
{
    // The button inside the tooltip calls this function too, so either click removes the tooltip.
    disposeToolTip();
    TopBarEntry::onClicked();
}

void InboxPopupButton::handleClick() { make<PlayerInboxPopup>()->show(); }

int InboxPopupButton::updateMessageCounter(Ref<SmartButton> button)
{
    int count = InboxPm::instance ? InboxPm::instance->messageCount() : 0;
    if (auto counter = button->raraClip()->fishRaraClip("messageCounter")) {
        ContainerUtils::updateSmartTextField(counter, "label", Text::of(count));
        counter->setVisible(count > 0);
    }
    return count;
}

// ---- The tooltip ----

void InboxPopupButton::onInboxChanged()
{
    // The counter is updated first, and then the old count is returned. Going from 2 to 3
    // announces a message, while going from 3 to 1 only changes the label.
    int before = std::exchange(_messageCount, updateMessageCounter(button()));
    if (_messageCount <= before)
        return;
    if (!_externalPakName)
        return showDefaultToolTip();
    auto loading = make<RaraPakAvailabilityTask>(_externalPakName, AvailabilityLevel::GPU);
    loading->getCompleteSignal()->addOnce(this, &InboxPopupButton::showExternalToolTip);
    loading->execute();
}

void InboxPopupButton::showExternalToolTip()
{
    // The name is read again after loading, because disposeToolTip() can have cleared it. The
    // default tooltip is then used.
    auto pak = _externalPakName ? RaraPakLibrary::getLibrary(_externalPakName) : nullptr;
    if (!pak || !pak->containsLinkageItem(kIndicator))
        showDefaultToolTip();
    else if (!_toolTip)
        showToolTip(pak->createRaraClipInstance(kIndicator));
}

void InboxPopupButton::showDefaultToolTip()
{
    if (_toolTip || !_toolTipTemplate)
        return;
    auto toolTip = make<RaraClip>();
    toolTip->constructRaraClip(_toolTipTemplate->pak(), _toolTipTemplate->definition(), true);
    showToolTip(toolTip);
}

void InboxPopupButton::showToolTip(Ref<RaraClip> toolTip)
{
    _toolTip = toolTip;
    toolTip->gotoAndStopIfExists("#Show");
    toolTip->fishSmartButton("openInboxButton", {this, &InboxPopupButton::onClicked});
    GuiUtils::removeAllAndSet(_toolTipHolder, toolTip);
    toolTip->gotoAndPlayIfExists("#Show");
    // The art can set the time in seconds. The default of 5 gives 5000 milliseconds.
    _hideTimeout = TimeoutHelper::invokeLater(
        {this, &InboxPopupButton::hideToolTip}, toolTip->getClientProperty("secondsToStayOn", 5).toNumber() * 1000);
}

void InboxPopupButton::hideToolTip()
{
    ClipUtils::gotoAndPlay(_toolTip, "#Hide", {this, &InboxPopupButton::disposeToolTip});
}

void InboxPopupButton::disposeToolTip()
{
    // Both a click and the end of the "#Hide" animation lead here. The second call finds null and
    // does nothing.
    if (!std::exchange(_toolTip, nullptr))
        return;
    // Otherwise the old timeout could hide the next tooltip too early.
    TimeoutHelper::clearTimeoutById(_hideTimeout);
    _toolTipHolder->removeAll();
    // An external package serves for one tooltip. Later messages use the default until another
    // name is set.
    if (Text pakName = std::exchange(_externalPakName, nullptr))
        RaraPakLibrary::disposeLibraryMedia(pakName);
}
