#pragma once

#include "common/gui/Destroyable.h"
#include "common/gui/scrollpane/ScrollAxis.h"

class DisplayObject;
class RaraClip;
class ScrollPane;
class SmartButton;
class SwipableList;
class TouchEvent;

// Moves a scroll pane or a swipe list with the mouse: by dragging a block between two marks, and by buttons for single
// steps. The art has the children "blockTracker", "blockStartPosition" and "blockEndPosition", and may have "upButton"
// and "downButton". The client property "snapMovementLength" is the length of one step in a scroll pane.
//
//     auto bar = make<ScrollBar>(clip, ScrollAxis::Y);
//     bar->setScrollPane(pane);
//     bar->init();
class ScrollBar : public Object, public virtual Destroyable {
    CLASS()
public:
    // `component` is the clip of the scroll bar. If it is null, the scroll bar does nothing.
    ScrollBar(Ref<RaraClip> component, Ref<ScrollAxis> scrollAxis);

    // The scroll pane or the swipe list that the bar moves. One of them must be set before init().
    PROPERTY void setScrollPane(Ref<ScrollPane> pane) { _scrollPane = std::move(pane); }
    PROPERTY Ref<SwipableList> swipableList() const { return _swipableList; }
    PROPERTY void setSwipableList(Ref<SwipableList> list) { _swipableList = std::move(list); }
    // Connects the scroll bar with the list that it moves. It starts working when its clip is on the stage.
    void init();

    PROPERTY Ref<RaraClip> component() const { return _component; }
    void destroy() override;

private:
    Point takeMark(const char* name);
    Ref<SmartButton> findStepButton(const char* name, int direction);
    void setUp();

    // How far the list has been moved, from 0 at its beginning to 1 at its end.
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
    // The positions of the draggable block at the two ends of the scroll bar.
    Point _blockStartPosition, _blockEndPosition;
    double _snapMovementLength = 0;
    bool _isTracking = false;
    // The position of the pointer along the axis, and the distance from there to the draggable block, in the
    // coordinates of the scroll bar's clip.
    double _pointer = 0, _trackerOffset = 0;
    Ref<ScrollPane> _scrollPane;
    Ref<SwipableList> _swipableList;
};
