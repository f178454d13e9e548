#pragma once

#include "ui/application/IApplicationPm.h"

class ApplicationLoginResponse;
class HashMap;
class RaraClipsImageCache;

// Keeps the response to the latest login, and applies the server's settings to the program.
class ApplicationPmBase : public Object, public virtual IApplicationPm {
    CLASS()
public:
    // Key in the application's store. A tester sets it to make the next start behave like the first one of a new
    // version.
    static constexpr const char* FORCE_FIRST_LAUNCH = "Force_First_Launch";

    PROPERTY bool devModeOrTestPlayer() override;
    PROPERTY bool isTestPlayer() override { return _testPlayer; }
    // Returns the server's setting with this key, or the default value if the server didn't send the key.
    Text getSystemParameter(Text key, Text defaultValue = nullptr) override;
    PROPERTY Value clientInternalParams() override { return _clientInternalParams; }
    PROPERTY Ref<ApplicationLoginResponse> applicationLoginResponse() override { return _applicationLoginResponse; }
    void setAppUserProfileImage(Ref<RaraClip> holder) override;
    PROPERTY bool isNewPlayer() override { return _isNewPlayer; }

protected:
    void handleResponseBase(Ref<ApplicationLoginResponse> response);
    virtual void initSystemParams();
    // Sets the log level and starts or stops sending the log to the server, as the login response says.
    virtual void updateLogLevel();

    Ref<ApplicationLoginResponse> _applicationLoginResponse;
    // The server's settings by key, in the order in which they were sent.
    Ref<HashMap> _systemParams;

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext();
    void readClientInternalParams();

    bool _testPlayer = false;
    Ref<RaraClipsImageCache> _playerProfileImage;
    bool _isNewPlayer = false;
    Ref<Record> _clientInternalParams = make<Record>();
};
