#pragma once

#include "runtime/Runtime.h"

// What a device offers: one interface, and one way of doing it in use. main() installs those of the device,
// a test the ones that it drives by hand.
template <class T> class Service : public Object {
public:
    static T& the() { return *_installed; }
    static bool isThere() { return bool(_installed); }
    static void install(Ref<T> way) { _installed = std::move(way); }

private:
    static inline Ref<T> _installed;
};
