#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;

// An object that controls a clip on the screen.
class IComponentHolder : public Interface {
    INTERFACE()
    // The clip that this object controls, or null if the screen has none for it.
    PROPERTY virtual Ref<RaraClip> component() = 0;
};

// Controls one part of a screen. The owner of the screen calls processClip() once, and destroy() once.
class VisualAsset : public virtual Destroyable, public virtual IComponentHolder {
    INTERFACE()
    // Finds this object's part in the clip of the whole screen, and initializes it.
    virtual void processClip(Ref<RaraClip> clip) = 0;
    // Returns this object. Declared here because both base interfaces have this function.
    UNLISTED Object* object() const override = 0;
};

// A visual asset that a module provides: either a VisualAsset, or a script's object with the same members. Does nothing
// if the module provides none.
class ModulesVisualAsset : public Object, public virtual VisualAsset {
    CLASS()
public:
    explicit ModulesVisualAsset(Ref<Object> object = nullptr) : _object(std::move(object)) {}

    void processClip(Ref<RaraClip> clip) override;
    PROPERTY Ref<RaraClip> component() override;
    void destroy() override;

private:
    const Ref<Object> _object;
};
