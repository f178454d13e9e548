#pragma once

#include "runtime/Runtime.h"

class Container;
class RaraClip;

// Closes the gaps that hidden entries leave in the scroll panes of a view. This works for panes made by the label
// "@ScrollPane" that have the client property "layout_gap": their visible entries are placed one after the other, this
// many pixels apart.
class ScrollPaneLayout : public Object {
    CLASS()
public:
    explicit ScrollPaneLayout(Ref<Container> view) : _view(std::move(view)) {}

    void layout() { layoutIn(_view); }

private:
    static void layoutIn(Ref<Container> container);
    static void lineUp(Ref<RaraClip> pane);

    Ref<Container> _view;
};
