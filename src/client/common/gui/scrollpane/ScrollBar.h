#pragma once

#include "common/gui/Destroyable.h"
#include "common/gui/scrollpane/ScrollAxis.h"

class DisplayObject;
class RaraClip;
class ScrollPane;
class SmartButton;
class SwipableList;
class TouchEvent;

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
    PROPERTY void setScrollPane(Ref<ScrollPane> pane) { _scrollPane = std::move(pane); }
    PROPERTY Ref<SwipableList> swipableList() const { return _swipableList; }
    PROPERTY void setSwipableList(Ref<SwipableList> list) { _swipableList = std::move(list); }
    // Works from the moment when it is on the stage.
    void init();

    PROPERTY Ref<RaraClip> component() const { return _component; }
    void destroy() override;

private:
    Point takeMark(const char* name);
    Ref<SmartButton> findStepButton(const char* name, int direction);
    void setUp();

    // From 0 at the beginning to 1 at the end.
    double progress() const;
    void placeTracker();
    void moveTo(double progress);
    void step(int direction);
    void swipeTo(int panelIndex);

    void onTrackerPressed();
    void onTouch(Ref<TouchEvent> event);
    void onEnterFrame();

    Ref<RaraClip> _component;
    Ref<ScrollAxis> _scrollAxis;
    Ref<SmartButton> _upButton, _downButton, _blockTracker;
    // Where the block stands at both ends.
    Point _blockStartPosition, _blockEndPosition;
    double _snapMovementLength = 0;
    bool _isTracking = false;
    // In the component, along the axis: the pointer now, and how far the block is from it.
    double _pointer = 0, _trackerOffset = 0;
    Ref<ScrollPane> _scrollPane;
    Ref<SwipableList> _swipableList;
};
