#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;
class SmartButton;

// A part of a table's main stage. It finds its own clips in the one that it is given, and hears nothing once it is
// destroyed.
class TableView : public Object, public virtual Destroyable {
    CLASS()
public:
    virtual void process(Ref<RaraClip> clip) = 0;
    void destroy() override;

    // An error when the art lacks it.
    static Ref<RaraClip> part(Ref<RaraClip> clip, Text name);

protected:
    Ref<SmartButton> button(Ref<RaraClip> clip, Text name, Function<void()> onClick);
    // Leaves one alone that is so already: the player may be pressing it.
    static void enable(Ref<SmartButton> button, bool enabled);
    // It is destroyed with this view.
    template <class T> Ref<T> own(Ref<T> thing);
    // A view within this one, of that clip.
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
