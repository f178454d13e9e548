#pragma once

#include "platform/extensions/Extension.h"
#include "platform/zip/Zip.h"

class Vibrator : public Extension<Vibrator> {
    CLASS()
public:
    // For so many milliseconds, or in a pattern of pauses and pulses.
    virtual void vibrate(int, Ref<List<int>> = nullptr) {}
    virtual void cancel() {}
};

// What a phone knows of itself. Null, or 0, where nobody can say.
class DeviceInformation : public Extension<DeviceInformation> {
    CLASS()
public:
    // For the programs of one vendor. A persistent one outlives their removal.
    virtual Text uniqueId(bool /*isPersistent*/ = true) { return nullptr; }
    virtual Text language() { return nullptr; }
    virtual Text country() { return nullptr; }
    virtual Text manufacturer() { return nullptr; }
    virtual Text model() { return nullptr; }
    // Pixels to an inch, across.
    virtual double xdpi() { return 0; }

    // Of the keyboard on the screen.
    virtual double keyboardHeight() { return 0; }
    virtual double keyboardY() { return 0; }
    virtual Rectangle softKeyboardRectangle() { return {}; }
};

class NetworkInformation : public Extension<NetworkInformation> {
    CLASS()
public:
    // Raises an Error where nobody can say.
    virtual bool isMobileConnection() { throw Error("the kind of the network connection is not known here"); }
    // Whether there is a network, and whether it is a mobile one.
    Ref<Signal<bool, bool>> changed = make<Signal<bool, bool>>();
};

// A faster way to unpack archives than the program's own, which stands in where there is none.
class NativeZip : public Extension<NativeZip> {
    CLASS()
public:
    virtual Ref<Bytes> uncompress(Ref<Bytes> archive) { return Zip::unpack(archive); }
};
