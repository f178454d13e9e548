#pragma once

#include "runtime/Runtime.h"

class Container;

class ButtonWrapperUtils : public Object {
    CLASS()
public:
    // Makes the container and all that is in it touchable.
    static void mm(Ref<Container> container);
};
