#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class ClubNotification;

// Shows a line of news at the top of the screen. It doesn't block the game, and closes by itself. The clip
// "com.orvanta.club.Notification" has a frame for each type of news, with "levelLabel", "progressBar" or "nameLabel".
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
