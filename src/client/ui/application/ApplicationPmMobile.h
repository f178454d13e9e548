#pragma once

#include "ui/application/ApplicationPmBase.h"

class ApplicationLoginResponseMessage;
class MobileApplicationLoginResponse;

// Keeps the response to the latest login. Also knows whether this version of the program has run on the device before.
class ApplicationPmMobile : public ApplicationPmBase {
    CLASS()
public:
    // Return whether this version or any version is launched for the first time on this device, and which version ran
    // last. The values are determined once, when the first of these functions is called.
    virtual bool isFirstLaunchForCurrentVersion();
    PROPERTY virtual bool isFirstLaunchEver();
    PROPERTY virtual Text lastLaunchedVersion();

    PROPERTY Ref<MobileApplicationLoginResponse> applicationLoginResponseMobile();
    PROPERTY Text systemUrl() { return getSystemParameter("systemUrl"); }
    // Returns the id of the room on Facebook.
    Text getOGRoomId(Text roomName) { return getSystemParameter("facebook.og." + roomName + "_room_id"); }
    bool isDesignersMobileDevice() const;

    // Takes over the server's settings. Called after every login, including those through a social network.
    void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext();
    void determineFirstLaunch();

    bool _isFirstLaunchForCurrentVersion = false, _isFirstLaunchEver = false;
    Text _lastLaunchedVersion;
    bool initiatedMembers = false;
};
