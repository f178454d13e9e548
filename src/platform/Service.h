#pragma once

#include "runtime/Runtime.h"

// A service of the device, such as its clock. The subclass is the interface, and one implementation of it is installed:
// main() installs the device's own, and tests install one that they control by hand.
template <class T> class Service : public Object {
public:
    static T& the() { return *_installed; }
    static bool isThere() { return bool(_installed); }
    static void install(Ref<T> way) { _installed = std::move(way); }

private:
    static inline Ref<T> _installed;
};
