#pragma once

#include "ui/application/ApplicationConfigurationService.h"

// What was set on this device. Nothing of it outlives the program yet.
class MobileApplicationConfiguration : public Object, public virtual IApplicationConfiguration {
    CLASS()
public:
    PROPERTY static Ref<MobileApplicationConfiguration> instance()
    {
        if (!_instance)
            _instance = make<MobileApplicationConfiguration>();
        return _instance;
    }

    // The version that last ran its first start to the end; null when none did.
    virtual Text getLastLaunchedVersion() { return _lastLaunchedVersion; }
    virtual void setLastLaunchedVersion(Text version) { _lastLaunchedVersion = version; }

    // By which the server knows the installation, and the device. There are none yet.
    virtual Text getDeviceId() { return nullptr; }
    virtual Text getDeviceNativeId() { return nullptr; }

    // Host and port; null when unset.
    virtual Text getDesignersAssetsServerUrl() { return _designersAssetsServerUrl; }
    virtual void setDesignersAssetsServerUrl(Text url) { _designersAssetsServerUrl = url; }

private:
    static inline Ref<MobileApplicationConfiguration> _instance;

    Text _lastLaunchedVersion;
    Text _designersAssetsServerUrl;
};
