#pragma once

#include "common/gui/Destroyable.h"
#include "common/gui/scrollpane/ScrollAxis.h"

class RaraClip;
class ScrollPane;
class SmartButton;
class SwipableList;

// Moves a scroll pane or swipe list by the mouse: by a block that is dragged between two marks, and buttons for single
// steps. The art has the children "blockTracker", "blockStartPosition" and "blockEndPosition", and may have "upButton"
// and "downButton". The client property "snapMovementLength" is the length of a step on a pane.
//
//     auto bar = make<ScrollBar>(clip, ScrollAxis::Y);
//     bar->setScrollPane(pane);
//     bar->init();
class ScrollBar : public Object, public virtual Destroyable {
    CLASS()
public:
    // Without a component it does nothing.
    ScrollBar(Ref<RaraClip> component, Ref<ScrollAxis> scrollAxis);

    // One of them, before init().
    PROPERTY void setScrollPane(Ref<ScrollPane> pane);
    PROPERTY Ref<SwipableList> swipableList() const { return _swipableList; }
    PROPERTY void setSwipableList(Ref<SwipableList> list);
    // Works from the moment when it is on the stage.
    void init();

    PROPERTY Ref<RaraClip> component() const { return _component; }
    void destroy() override;

private:
    Ref<RaraClip> _component;
    Ref<ScrollAxis> _scrollAxis;
    Ref<ScrollPane> _scrollPane;
    Ref<SwipableList> _swipableList;
};
