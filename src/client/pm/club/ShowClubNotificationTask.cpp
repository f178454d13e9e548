/*
 * Takes the earliest club notification from the queue and opens a popup for it, provided that no
 * other notification or modal window is on the screen.
 */
#include "pm/club/ShowClubNotificationTask.h"

#include "data/club/Club.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "pm/club/ClubNotificationsPm.h"
#include "pm/club/ClubPm.h"
#include "ui/club/ClubNotificationPopup.h"

bool ShowClubNotificationTask::wantsToStart(Ref<ExecutionContext>)
{
    auto model = ClubNotificationsPm::instance;
    return model && model->hasNotificationsToShow() && !model->isShowing && !BaseMessagePopup::hasOpenModalWindow();
}

void ShowClubNotificationTask::executeImpl(Ref<ExecutionContext>)
{
    auto model = ClubNotificationsPm::instance;
    auto notification = model->removeEarliestNotification();
    auto group = ClubPm::instance->getClubGroup();
    // It counts as shown even if the group has no artwork for the popup.
    if (notification)
        model->addShownNotification(notification);
    if (notification && group && group->notificationPakUrl) {
        auto popup = make<ClubNotificationPopup>(group->notificationPakUrl, notification);
        // Set before the popup opens, because this task completes at once and doesn't wait for it.
        // The flag holds back the next notification until the popup is closed.
        model->isShowing = true;
        popup->getCompleteSignal()->addOnce(model, [model] { model->isShowing = false; });
        popup->show();
    }
    dispatchComplete();
}
