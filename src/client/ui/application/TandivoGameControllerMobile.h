#pragma once

#include "common/geom/Dimension.h"
#include "ui/application/TandivoGameControllerBase.h"

// The controller of the devices. It has no login, lobby or rooms yet: the application stays on its splash screen.
class TandivoGameControllerMobile : public TandivoGameControllerBase {
    CLASS()
public:
    PROPERTY static Ref<Dimension> DESIGN_STAGE_SIZE() { return make<Dimension>(1920, 1080); }

    void afterAdded(bool firstTimeInit) override;
    void beforeApplicationRestart() override;
    void performExitToLobby() override { }
    void openInviteFriendsPopup() override { }
    Text getDeviceModel() override { return deviceModel; }

    // What the server is told of the device.
    Text deviceOs, deviceModel;

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext();
};
