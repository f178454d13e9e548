#pragma once

#include "ui/application/ApplicationPmBase.h"

class ApplicationLoginResponseMessage;
class MobileApplicationLoginResponse;

// That of the devices, which knows how new the program is there.
class ApplicationPmMobile : public ApplicationPmBase {
    CLASS()
public:
    // Found out once, when one of them is first asked for.
    virtual bool isFirstLaunchForCurrentVersion();
    PROPERTY virtual bool isFirstLaunchEver();
    PROPERTY virtual Text lastLaunchedVersion();

    PROPERTY Ref<MobileApplicationLoginResponse> applicationLoginResponseMobile();
    PROPERTY Text systemUrl() { return getSystemParameter("systemUrl"); }
    // By which the social network knows the room.
    Text getOGRoomId(Text roomName) { return getSystemParameter("facebook.og." + roomName + "_room_id"); }
    bool isDesignersMobileDevice() const;

    // Of every login, also those of the social networks.
    void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext();
    void initMembers();

    bool _isFirstLaunchForCurrentVersion = false, _isFirstLaunchEver = false;
    Text _lastLaunchedVersion;
    bool initiatedMembers = false;
};
