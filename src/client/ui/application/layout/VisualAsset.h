#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;

class IComponentHolder : public Interface {
    INTERFACE()
    // The clip that the object looks after; null when the screen has none for it.
    PROPERTY virtual Ref<RaraClip> component() = 0;
};

// Looks after one part of a screen. The screen's owner calls processClip() once, and destroy() once.
class VisualAsset : public virtual Destroyable, public virtual IComponentHolder {
    INTERFACE()
    // Finds its part in the screen's clip, and builds itself over it.
    virtual void processClip(Ref<RaraClip> clip) = 0;
    // Both interfaces have it.
    UNLISTED Object* object() const override = 0;
};

// One that a module supplies: the program's own kind, or a script's object with the same members. A module that
// supplies none leaves it empty.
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
