/*
 * Picks the feature and the clip for Apple or Facebook by connectToAppleMode, and records whether
 * the player wants another try.
 */
#include "ui/lobby/popups/FacebookConnectFailedPopup.h"

#include "common/gui/GuiUtils.h"
#include "ui/application/lazy/LazyFeature.h"

void FacebookConnectFailedPopup::showImpl()
{
    initOnFeatureLoaded(connectToAppleMode ? LazyFeature::AppleErrorPopup : LazyFeature::FacebookErrorPopup,
        {this, &FacebookConnectFailedPopup::init});
}

void FacebookConnectFailedPopup::init()
{
    popup = GuiUtils::createClip(
        connectToAppleMode ? "com.orvanta.AppleFailedToConnectPopup" : "com.orvanta.FacebookFailedToConnectPopup");
    popup->fishSmartButton("connectButton", {this, &FacebookConnectFailedPopup::retry});
    if (auto button = popup->fish("closeButton"))
        addPopupClosingListener(button);
    popup->fishSmartButton("closeButton2", {this, [this] { closePopup(); }});
}

void FacebookConnectFailedPopup::retry()
{
    // Set before closing, so that code that runs on the close already reads the right answer from
    // connectPressed().
    _connectPressed = true;
    closePopup();
}
