#pragma once

#include "platform/tween/Easing.h"

// Ways of speeding up and slowing down a movement. The server and packages refer to them by these names.
class EasingMethod : public Enum {
    CLASS()
public:
    static Constant<EasingMethod> SineEaseIn, SineEaseOut, SineEaseInAndOut, BackEaseIn, BackEaseOut, BackEaseInAndOut,
        ElasticEaseIn, ElasticEaseOut, ElasticEaseInAndOut, None;

    // Returns the method with this name, or null for null. Throws an error for an unknown name.
    static Ref<EasingMethod> from(Text name) { return constantNamed<EasingMethod>(name); }
    // Returns the curve in the form that a tween expects: {method->tweenFunction()}.
    Easing::Curve* tweenFunction() const;
};
