#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class ClubNotification;

// A line of news at the top of the screen, which is in nobody's way and goes by itself. Its clip
// "com.orvanta.club.Notification" has a frame for each type, with "levelLabel", "progressBar" or "nameLabel".
class ClubNotificationPopup : public BaseMessagePopup {
    CLASS()
public:
    ClubNotificationPopup(Text pakUrl, Ref<ClubNotification> notification);

protected:
    void showImpl() override;
    bool shouldInstallDimmer() override { return false; }
    std::optional<Point> computePopupLocation() override;
    void popupShown() override;

private:
    void init();

    const Text _pakUrl;
    const Ref<ClubNotification> _notification;
};
