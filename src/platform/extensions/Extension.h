#pragma once

#include "platform/Service.h"

// The error message for everything that the device can't do.
constexpr auto kNotAvailable = "not available here";

// A feature that only some devices have, such as a store, adverts or vibration. Each class in this folder is the
// interface of a feature, and behaves like a device without it: it isn't supported, and dispatches no signals. A device
// that has the feature installs a subclass.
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

// A common part that the other extensions need on some devices. It is started before them.
class ExtensionsCore : public Extension<ExtensionsCore> {
    CLASS()
};
