#pragma once

#include "tests/journeys/Journey.h"

constexpr Device kRealPhone{"real phone", 1280, 720, 320, "ANDROID", "Linux"},
    kRealApplePhone{"real Apple phone", 1280, 720, 320, "IOS", "iPhone OS 17 iPhone15,2"};

// A journey on a phone that isn't emulated. The test controls the phone's extensions.
struct PhoneJourney : Journey {
    PhoneJourney() { device = kRealPhone; }

    template <class Extension> static Ref<Extension> install()
    {
        auto extension = make<Extension>();
        Extension::install(extension);
        return extension;
    }
};
