#pragma once

#include "platform/display/TextField.h"
#include "starpak/definition/IRaraPakSerializationObject.h"

// A glow or shadow of a text.
class RaraPakFilter : public Object, public virtual IRaraPakSerializationObject {
    CLASS()
public:
    // Returns the effect for the platform's text field, or null if it wouldn't be visible.
    virtual Ref<TextEffect> toHostFilter() const;
    static Ref<List<Ref<TextEffect>>> toHostFilterArray(Ref<List<Ref<RaraPakFilter>>> filters);

    int color = 0;
    double alpha = 1;
    // The size of the blur, in pixels.
    double blur = 4;
    double strength = 1;
};

class RaraGlowFilter : public RaraPakFilter {
    CLASS()
public:
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};

class RaraDropShadowFilter : public RaraPakFilter {
    CLASS()
public:
    double distance = 4;
    // The direction of the shadow in degrees, clockwise from the right.
    double angle = 45;

    Ref<TextEffect> toHostFilter() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};
