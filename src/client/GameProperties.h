#pragma once

#include "runtime/Runtime.h"

class Brand;
class Dimension;
class MaskMethod;
class Platform;
class StageOrientation;

// What start-up finds out about this build and device, under names, and what follows from it.
class GameProperties : public Object {
    CLASS()
public:
    static constexpr const char* DEVICE_NATIVE_ID = "DEVICE_NATIVE_ID";
    static constexpr const char* DEVICE_ID = "DEVICE_ID";
    static constexpr const char* PLATFORM = "PLATFORM";
    static constexpr const char* BRAND = "BRAND";
    static constexpr const char* DEVICE_PPI = "DEVICE_PPI";

    // Begins with none; to be called before anything else.
    static void init() { _properties = make<Record>(); }
    static void putProperty(Text name, Value value) { _properties->set(name, std::move(value)); }
    // Null for one that was never put.
    static Value getProperty(Text name) { return _properties->get(name, nullptr); }

    static void putDeviceNativeId(Text deviceId) { putProperty(DEVICE_NATIVE_ID, deviceId); }
    static Text getDeviceNativeId() { return getProperty(DEVICE_NATIVE_ID).to<Text>(); }
    static void putDeviceId(Text deviceId) { putProperty(DEVICE_ID, deviceId); }
    static Text getDeviceId() { return getProperty(DEVICE_ID).to<Text>(); }
    static Ref<Platform> getPlatform();
    static Ref<Brand> getBrand();

    // How the edition is held on this platform.
    static Ref<StageOrientation> getNativeDeviceOrientation();
    static Ref<Dimension> getNativeDesignStageSize();
    // Appended to the path of a package, it names the package's copy in this platform's textures.
    static Text getCtexSuffix();
    // How reels hide the symbols outside their window.
    static Ref<MaskMethod> getMaskType();

private:
    static inline Ref<Record> _properties;
};
