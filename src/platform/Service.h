#pragma once

#include "runtime/Runtime.h"

// The base of all services of the device, such as its clock. A subclass declares the functions of one service, and a
// subclass of that implements them. main() installs the implementations for the device; tests install others that they
// control by hand.
template <class T> class Service : public Object {
public:
    static T& the() { return *_installed; }
    static bool isThere() { return bool(_installed); }
    static void install(Ref<T> way) { _installed = std::move(way); }

private:
    static inline Ref<T> _installed;
};
