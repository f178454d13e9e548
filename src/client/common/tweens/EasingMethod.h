#pragma once

#include "platform/tween/Easing.h"

// The ways to speed up and slow down that the server and packages can name.
class EasingMethod : public Enum {
    CLASS()
public:
    static Constant<EasingMethod> SineEaseIn, SineEaseOut, SineEaseInAndOut, BackEaseIn, BackEaseOut, BackEaseInAndOut,
        ElasticEaseIn, ElasticEaseOut, ElasticEaseInAndOut, None;

    // Null for null; an error for another name.
    static Ref<EasingMethod> from(Text name) { return constantNamed<EasingMethod>(name); }
    // To be given to a tween: {method->tweenFunction()}.
    Easing::Curve* tweenFunction() const;
};
