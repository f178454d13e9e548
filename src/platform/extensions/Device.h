#pragma once

#include "platform/extensions/Extension.h"
#include "platform/zip/Zip.h"

// Lets a phone vibrate.
class Vibrator : public Extension<Vibrator> {
    CLASS()
public:
    // Vibrates for this many milliseconds, or in a pattern: a list with the lengths of the pauses and vibrations.
    virtual void vibrate(int, Ref<List<int>> = nullptr) {}
    virtual void cancel() {}
};

// What a phone knows about itself. The functions return null or 0 if something is unknown.
class DeviceInformation : public Extension<DeviceInformation> {
    CLASS()
public:
    // An id of the device that is the same for all programs of a vendor. A persistent id stays the same when they are
    // removed and installed again.
    virtual Text uniqueId(bool /*isPersistent*/ = true) { return nullptr; }
    virtual Text language() { return nullptr; }
    virtual Text country() { return nullptr; }
    virtual Text manufacturer() { return nullptr; }
    virtual Text model() { return nullptr; }
    // Pixels per inch in horizontal direction.
    virtual double xdpi() { return 0; }

    // The height, the position and the area of the keyboard on the screen.
    virtual double keyboardHeight() { return 0; }
    virtual double keyboardY() { return 0; }
    virtual Rectangle softKeyboardRectangle() { return {}; }
};

// Knows how the device is connected to the network.
class NetworkInformation : public Extension<NetworkInformation> {
    CLASS()
public:
    // Returns true if the device uses a mobile network. Throws an Error if this is unknown.
    virtual bool isMobileConnection() { throw Error("the type of the network connection is unknown on this device"); }
    // Dispatched when the connection has changed. Carries whether there is a connection, and whether it is a mobile
    // one.
    Ref<Signal<bool, bool>> changed = make<Signal<bool, bool>>();
};

// Unpacks archives. A device can install a faster implementation.
class NativeZip : public Extension<NativeZip> {
    CLASS()
public:
    virtual Ref<Bytes> uncompress(Ref<Bytes> archive) { return Zip::unpack(archive); }
};
