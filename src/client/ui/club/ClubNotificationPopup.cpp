/*
 * Shows a club notification at the middle of the top edge and closes it after a fixed time. The
 * clip is created and filled once its package is loaded, and the time starts when the popup is
 * shown.
 */
#include "ui/club/ClubNotificationPopup.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/StageHelper.h"
#include "common/utils/TimeoutHelper.h"
#include "data/club/Club.h"
#include "ui/common/ClipView.h"

constexpr int kNewsMs = 3500;

ClubNotificationPopup::ClubNotificationPopup(Text pakUrl, Ref<ClubNotification> notification)
    : _pakUrl(pakUrl), _notification(std::move(notification))
{
    modal = false;
    _shouldClosePopupOnCloseKey = false;
}

void ClubNotificationPopup::showImpl() { initOnRaraPakInGpu(_pakUrl, {this, &ClubNotificationPopup::init}, false); }

void ClubNotificationPopup::init()
{
    popup = ClipView::createClip(_pakUrl, "com.orvanta.club.Notification");
    // Touches must reach the game underneath.
    popup->setTouchable(false);
    popup->gotoAndStopIfExists("#" + Value(_notification->clubNotificationType).toText());
    ContainerUtils::updateSmartTextFieldWithSingleParam(popup, "levelLabel", _notification->notificationLevelNumber);
    ContainerUtils::updateSmartTextFieldWithSingleParam(popup, "nameLabel", Text(_notification->firstName.orEmpty()));
    // Progress outside 0 to 1 is limited: with 101 frames, 0.5 selects frame 50 and 1.4 the last
    // frame, 100.
    if (auto bar = popup->fishRaraClip("progressBar"))
        bar->gotoAndStopFrame(
            toInt32(std::clamp(_notification->notificationLevelProgress, 0., 1.) * (bar->totalFrames() - 1)));
}

std::optional<Point> ClubNotificationPopup::computePopupLocation()
{
    return Point{StageHelper::virtualStageWidth() / 2., 0};
}

void ClubNotificationPopup::popupShown()
{
    // The popup may already be closing by then, and must not be closed twice.
    TimeoutHelper::invokeLater({this, [this] { isClosing() ? void() : closePopup(); }}, kNewsMs);
}
