#pragma once

#include "runtime/Runtime.h"

class Brand;
class Dimension;
class MaskMethod;
class Platform;
class StageOrientation;

// Stores facts about this build and this device by name, such as the platform and the edition. Also has functions that
// derive other values from them.
class GameProperties : public Object {
    CLASS()
public:
    static constexpr const char* DEVICE_NATIVE_ID = "DEVICE_NATIVE_ID";
    static constexpr const char* DEVICE_ID = "DEVICE_ID";
    static constexpr const char* PLATFORM = "PLATFORM";
    static constexpr const char* BRAND = "BRAND";
    static constexpr const char* DEVICE_PPI = "DEVICE_PPI";

    // Removes all properties. Called before anything else during start-up.
    static void init() { _properties = make<Record>(); }
    static void putProperty(Text name, Value value) { _properties->set(name, std::move(value)); }
    // Returns the value that is stored under this name, or null if there is none.
    static Value getProperty(Text name) { return _properties->get(name, nullptr); }

    static void putDeviceNativeId(Text deviceId) { putProperty(DEVICE_NATIVE_ID, deviceId); }
    static Text getDeviceNativeId() { return getProperty(DEVICE_NATIVE_ID).to<Text>(); }
    static void putDeviceId(Text deviceId) { putProperty(DEVICE_ID, deviceId); }
    static Text getDeviceId() { return getProperty(DEVICE_ID).to<Text>(); }
    static Ref<Platform> getPlatform();
    static Ref<Brand> getBrand();

    // Returns how players hold the device in this edition on this platform: upright or sideways.
    static Ref<StageOrientation> getNativeDeviceOrientation();
    static Ref<Dimension> getNativeDesignStageSize();
    // Appended to the path of a package, this gives the path of its copy with textures compressed for this platform.
    static Text getCtexSuffix();
    // How reels hide the symbols outside their window.
    static Ref<MaskMethod> getMaskType();

private:
    static inline Ref<Record> _properties;
};
