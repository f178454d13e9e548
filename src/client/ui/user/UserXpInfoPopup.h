#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class Economy;
class LobbyPm;
class RoomSymbolMediaLoaderTask;
class UserPm;

// Shows what the next level brings. It appears below the XP bar while the mouse is over the bar.
class UserXpInfoPopup : public BaseMessagePopup {
    CLASS()
public:
    UserXpInfoPopup(Ref<Economy> economy, Ref<UserPm> userPm, Ref<LobbyPm> lobbyPm, Ref<RaraClip> component);

protected:
    void showImpl() override;
    void popupHidden() override;
    bool shouldInstallDimmer() override { return false; }
    std::optional<Point> computePopupLocation() override;

private:
    void showNextRoom(int levelNumber);
    void showNumber(Text name, double number);

    Ref<Economy> _economy;
    Ref<UserPm> _userPm;
    Ref<LobbyPm> _lobbyPm;
    Ref<RaraClip> _component;
    Ref<RoomSymbolMediaLoaderTask> _logoLoader;
};
