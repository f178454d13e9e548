#pragma once

#include "platform/Service.h"

// Why something fails that the device can't do.
constexpr auto kNotAvailable = "not available here";

// What only some devices have, through those who make them: a store, adverts, vibration. Each class of this folder
// is the interface, and answers as a device without it does: not supported, and no events. A device that has it
// installs its own.
template <class T> class Extension : public Service<T> {
public:
    static T& the()
    {
        if (!Service<T>::isThere())
            Service<T>::install(make<T>());
        return Service<T>::the();
    }

    virtual void start() {}
    virtual bool isSupported() { return false; }
    virtual Text version() { return ""; }
};

// What the others have in common on some devices, and is started before them.
class ExtensionsCore : public Extension<ExtensionsCore> {
    CLASS()
};
