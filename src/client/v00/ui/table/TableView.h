#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;
class SmartButton;

// The base class for the parts of a table's main stage. A part looks up its own clips in the clip that it is given. Its
// callbacks end when it is destroyed.
class TableView : public Object, public virtual Destroyable {
    CLASS()
public:
    virtual void process(Ref<RaraClip> clip) = 0;
    void destroy() override;

    // Returns the child of this name. Throws an error if the art doesn't have it.
    static Ref<RaraClip> part(Ref<RaraClip> clip, Text name);

protected:
    Ref<SmartButton> button(Ref<RaraClip> clip, Text name, Function<void()> onClick);
    // Enables or disables the button. Does nothing if it already has this state, because the player may be pressing it.
    static void enable(Ref<SmartButton> button, bool enabled);
    // Returns the object, which will be destroyed with this view.
    template <class T> Ref<T> own(Ref<T> thing);
    // Gives the clip to `view`, which is a part of this view. Returns the part, which will be destroyed with this view.
    template <class T> Ref<T> own(Ref<T> view, Ref<RaraClip> clip);

private:
    std::vector<Ref<Destroyable>> _owned;
};

template <class T> Ref<T> TableView::own(Ref<T> thing)
{
    _owned.push_back(thing);
    return thing;
}

template <class T> Ref<T> TableView::own(Ref<T> view, Ref<RaraClip> clip)
{
    own(view)->process(clip);
    return view;
}
