/*
 * Builds its clip in the constructor, so that it can be shown at once, either as a popup of its
 * own or as the waiting message of another popup. A click on the close button marks it as
 * canceled, closes it and then tells the listeners of the cancel signal.
 */
#include "gameBase/popups/WaitingPopup.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/utils/NativeStageMessage.h"

static constinit Log logger(WaitingPopup::record);

WaitingPopup::WaitingPopup(int showCloseAfterInMs, Text popupLinkage) : _showCloseAfterInMs(showCloseAfterInMs)
{
    // Makes PopupLoader::releasePackages() return early, so the waiting clip's package stays
    // loaded for the next wait.
    _isDisposingRaraPakMedia = false;
    bool isLoaded = !popupLinkage.isNull() && RaraPakLibrary::containsLinkage(popupLinkage);
    _popupLinkage = isLoaded ? popupLinkage : "com.orvanta.WaitingPopup";
    // Without the clip, popup and closeButton stay null. The check needs _popupLinkage, which is
    // set just above.
    if (!isAvailable())
        return;

    setDesignOrientationAsDevice();
    logger.debug("Showing popup");
    popup = GuiUtils::createClip(_popupLinkage);
    closeButton = popup->fishSmartButton("closeButton");
    if (!closeButton)
        return;
    // With 0 the button is visible at once, with 5000 it appears after five seconds, and with -1
    // it stays hidden because no timer is started.
    closeButton->setVisible(_showCloseAfterInMs == 0);
    closeButton->clicked()->addOnce(this, &WaitingPopup::onCanceled);
    if (_showCloseAfterInMs > 0)
        _timeout = TimeoutHelper::invokeLater({this, &WaitingPopup::showCloseButton}, _showCloseAfterInMs);
}

bool WaitingPopup::isAvailable()
{
    if (RaraPakLibrary::hasLinkage(_popupLinkage))
        return true;
    NativeStageMessage::showNotification("Yet loaded " + _popupLinkage);
    return false;
}

void WaitingPopup::showMessage() { showImpl(); }
void WaitingPopup::hideMessage() { closePopup(); }

void WaitingPopup::close(Function<void()> whenGone)
{
    auto closing = createCloseTask();
    // Added before execute(), in case the task completes at once.
    if (whenGone)
        closing->getCompleteSignal()->addOnce(whenGone);
    closing->execute();
}

void WaitingPopup::showCloseButton() { closeButton->setVisible(true); }

void WaitingPopup::onCanceled()
{
    // Set first, so that code which runs during closing already sees wasCanceled() return true.
    _wasCanceled = true;
    closePopup();
    _cancelSignal->dispatch();
}

void WaitingPopup::popupHidden()
{
    // The timer must not fire after this, because showCloseButton() uses the button that is
    // destroyed here.
    TimeoutHelper::clearTimeoutById(_timeout);
    closeButton = DestroyUtils::destroy(closeButton);
}
