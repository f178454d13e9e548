#pragma once

#include "ui/application/IApplicationPm.h"

class ApplicationLoginResponse;
class HashMap;
class RaraClipsImageCache;

// Keeps the answer to the latest login, and sets the program up as the server wants it.
class ApplicationPmBase : public Object, public virtual IApplicationPm {
    CLASS()
public:
    // Under that key the store keeps a tester's wish to start once as if the program were new.
    static constexpr const char* FORCE_FIRST_LAUNCH = "Force_First_Launch";

    PROPERTY bool devModeOrTestPlayer() override;
    PROPERTY bool isTestPlayer() override { return _testPlayer; }
    // The default only for a key that the server didn't send.
    Text getSystemParameter(Text key, Text defaultValue = nullptr) override;
    PROPERTY Value clientInternalParams() override { return _clientInternalParams; }
    PROPERTY Ref<ApplicationLoginResponse> applicationLoginResponse() override { return _applicationLoginResponse; }
    void setAppUserProfileImage(Ref<RaraClip> holder) override;
    PROPERTY bool isNewPlayer() override { return _isNewPlayer; }

protected:
    void handleResponseBase(Ref<ApplicationLoginResponse> response);
    virtual void initSystemParams();
    // The server decides whose log it wants.
    virtual void updateLogLevel();

    Ref<ApplicationLoginResponse> _applicationLoginResponse;
    // In the order in which they came.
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
