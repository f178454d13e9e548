#pragma once

#include "runtime/Class.h"

class Container;
class RaraClip;

// Where buttons can be touched.
class ButtonWrapperUtils : public Object {
    CLASS()
public:
    // The child "buttonHitArea", or on phones "buttonHitArea_Mobile" if there is one; null without any.
    static Ref<RaraClip> findButtonHitArea(Ref<RaraClip> clip);
    // Makes the hit area touchable, or all of a clip without one.
    static void enableButtonModeOnContainer(Ref<RaraClip> clip);
    // Makes the container and all that is in it touchable.
    static void mm(Ref<Container> container);
};
