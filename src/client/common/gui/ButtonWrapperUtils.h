#pragma once

#include "runtime/Class.h"

class Container;
class RaraClip;

// Finds the areas in which buttons can be touched.
class ButtonWrapperUtils : public Object {
    CLASS()
public:
    // Returns the child "buttonHitArea", or on phones "buttonHitArea_Mobile" if it exists. Returns null if there is
    // neither.
    static Ref<RaraClip> findButtonHitArea(Ref<RaraClip> clip);
    // Makes the button's hit area touchable, or the whole clip if it has no hit area.
    static void enableButtonModeOnContainer(Ref<RaraClip> clip);
    // Makes the container and everything in it touchable.
    static void mm(Ref<Container> container);
};
