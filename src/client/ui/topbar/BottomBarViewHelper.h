#pragma once

#include "starpak/ui/RaraClip.h"

// The bar below the lobby, which one edition has. There is none yet.
class BottomBarViewHelper : public Object {
    CLASS()
public:
    static void init() {}
    PROPERTY static Ref<RaraClip> view() { return nullptr; }
};
