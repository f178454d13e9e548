#pragma once

#include "ui/application/ApplicationConfigurationService.h"

class File;
class PropertyBag;

// What belongs to the device, not to the player, and outlives updates of the program. A change is in the file when its
// operation returns. A file that can't be read or written never stops the program.
class MobileApplicationConfiguration : public Object, public virtual IApplicationConfiguration {
    CLASS()
public:
    // Read anew after a restart.
    PROPERTY static Ref<MobileApplicationConfiguration> instance();
    MobileApplicationConfiguration();

    // The version that last ran its first start to the end; null when none did.
    virtual Text getLastLaunchedVersion();
    virtual void setLastLaunchedVersion(Text version);

    // By which the server knows the installation; made when first asked for.
    virtual Text getDeviceId();
    virtual void setDeviceId(Text deviceId);
    // It could not be saved: at the next start a guest will be another one.
    bool isDeviceIdLost() const { return _isDeviceIdLost; }
    // By which it knows the device; null while the device tells none.
    virtual Text getDeviceNativeId();
    virtual void setDeviceNativeId(Text deviceId);

    // Whether the player chose to be.
    bool isConnectedToFacebook() override;
    void setConnectedToFacebook(bool connected) override;
    virtual bool arePushNotificationsRegistered();
    virtual void setPushNotificationsRegistered(bool registered);

    // Host and port; null when unset.
    virtual Text getDesignersAssetsServerUrl();
    virtual void setDesignersAssetsServerUrl(Text url);
    virtual Text getLanguageCode();
    virtual void setLanguageCode(Text code);

private:
    static void forgetInstance();
    void startAnew(const Ref<File>& file, const Error& error);
    // Answers whether it is in the file.
    bool put(const Text& key, const Value& value);

    static inline Ref<MobileApplicationConfiguration> _instance;

    Ref<PropertyBag> _values;
    bool _isDeviceIdLost = false;
};
