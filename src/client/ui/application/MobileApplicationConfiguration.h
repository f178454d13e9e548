#pragma once

#include "ui/application/ApplicationConfigurationService.h"

class File;
class PropertyBag;

// Settings that belong to the device, not to the player, and survive updates of the program. Each change is written to
// the file at once. A file that can't be read or written never stops the program.
class MobileApplicationConfiguration : public Object, public virtual IApplicationConfiguration {
    CLASS()
public:
    // The shared instance. After a restart, a new one reads the file again.
    PROPERTY static Ref<MobileApplicationConfiguration> instance();
    MobileApplicationConfiguration();

    // The version that last completed its first launch on this device, or null if none did.
    virtual Text getLastLaunchedVersion();
    virtual void setLastLaunchedVersion(Text version);

    // Identifies this installation to the server. The id is created when it is first needed.
    virtual Text getDeviceId();
    virtual void setDeviceId(Text deviceId);
    // Returns true if the device id couldn't be saved. The server will then take a guest for a new player at the next
    // start.
    bool isDeviceIdLost() const { return _isDeviceIdLost; }
    // Identifies the device itself to the server. Null if the device doesn't provide an id.
    virtual Text getDeviceNativeId();
    virtual void setDeviceNativeId(Text deviceId);

    // Returns whether the player has connected to Facebook, in this run or an earlier one.
    bool isConnectedToFacebook() override;
    void setConnectedToFacebook(bool connected) override;
    virtual bool arePushNotificationsRegistered();
    virtual void setPushNotificationsRegistered(bool registered);

    // The host and port from which designers load art, or null if not set.
    virtual Text getDesignersAssetsServerUrl();
    virtual void setDesignersAssetsServerUrl(Text url);
    virtual Text getLanguageCode();
    virtual void setLanguageCode(Text code);

private:
    static void forgetInstance();
    void recoverFromDamage(const Ref<File>& file, const Error& error);
    // Returns whether the value was saved.
    bool put(const Text& key, const Value& value);

    static inline Ref<MobileApplicationConfiguration> _instance;

    Ref<PropertyBag> _values;
    bool _isDeviceIdLost = false;
};
