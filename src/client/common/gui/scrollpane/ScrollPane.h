#pragma once

#include "common/gui/Destroyable.h"
#include "common/gui/FingerMotion.h"
#include "common/gui/scrollpane/ScrollAxis.h"
#include "platform/tween/Easing.h"
#include "runtime/Optional.h"

class ButtonsDisabler;
class Container;
class InstalledScrollPane;
class RaraClip;
class ScrollBar;
class TouchEvent;
class TweenTask;

// Shows a part of a long content, and moves it under the finger: it glides on when it is let go, and stops at its ends.
// Positions are those of the content: 0 shows its beginning, negative ones what comes later.
//
//     auto pane = ScrollPane::installScrollPaneOnRaraClip(popup->getRaraClip("list"), ScrollAxis::Y);
//     pane->changeContentPosition(-300);
class ScrollPane : public Object, public virtual Destroyable {
    CLASS()
public:
    // In pixels; what is shorter is no drag.
    static constexpr double DEFAULT_DRAG_MINIMAL_DISTANCE = 50;
    // How far the content goes with the finger.
    static constexpr double DEFAULT_DRAG_EASING = 0.7;
    // What a glide loses in each frame, in pixels a frame.
    static constexpr double VELOCITY_DEGRADATION = 1.5;

    // Takes the clip's children "content" and "bounds", and the "scrollBar" in it or beside it. With a mouse the list
    // is moved by that bar only; elsewhere the bar is removed.
    static Ref<InstalledScrollPane> installOnRaraClip(
        Ref<RaraClip> clip, Ref<ScrollAxis> axis, bool clearContent = false);
    static Ref<ScrollPane> installScrollPaneOnRaraClip(
        Ref<RaraClip> clip, Ref<ScrollAxis> axis, bool clearContent = false);

    // The component is the clip to touch; without one the pane makes it, and the caller places it. The length of the
    // content is always measured: a child "contentSize" can stand for it.
    ScrollPane(Ref<Container> content, std::optional<Rectangle> viewPort, Ref<ScrollAxis> scrollAxis,
        bool contentSizeIsFixed = true, Ref<RaraClip> component = nullptr);

    // ---- Moving. All but the limits themselves keeps the content between them ----
    void changeContentPosition(double position);
    // Tells of the position though it is the same.
    void refresh();
    // From where the content is now.
    Ref<TweenTask> createTweenToPositionTask(double targetPosition, double durationSeconds, Easing ease = {});
    PROPERTY double contentPos() const;
    // For a content of that length. It is not moved.
    void setContentHeightOrWidth(double length);
    PROPERTY double contentMaskedTopOrLeftLimit() const { return _contentMaskedTopOrLeftLimit; }
    PROPERTY void setContentMaskedTopOrLeftLimit(double limit) { _contentMaskedTopOrLeftLimit = limit; }
    // NaN before the content was measured.
    PROPERTY double contentMaskedBottomOrRightLimit() const { return _contentMaskedBottomOrRightLimit; }
    PROPERTY void setContentMaskedBottomOrRightLimit(double limit) { _contentMaskedBottomOrRightLimit = limit; }
    PROPERTY double velocityDegradation() const { return _velocityDegradation; }
    PROPERTY void setVelocityDegradation(double velocity) { _velocityDegradation = velocity; }

    // Each time that the position is set, which is in every frame while a finger rests on the pane.
    PROPERTY Ref<Signal<>> contentLocationChanged() const { return _contentLocationChanged; }
    PROPERTY Ref<Signal<bool>> dragStateChanged() const { return _dragStateChanged; }
    // For owners and scripts: the pane itself never tells it.
    PROPERTY Ref<Signal<>> maskedAreaChanged() const { return _maskedAreaChanged; }

    // ---- What it is made of ----
    PROPERTY Ref<RaraClip> component() const { return _component; }
    PROPERTY Ref<Container> content() const { return _content; }
    // In the component's coordinates.
    PROPERTY Rectangle viewPort() const { return _viewPort; }
    PROPERTY void setViewPort(Rectangle viewPort);
    // Its length along the axis.
    PROPERTY double viewPortSize() const { return _scrollAxis->lengthOf(_viewPort); }
    PROPERTY Ref<ScrollAxis> scrollAxis() const { return _scrollAxis; }
    bool isHorizontal() const { return _scrollAxis == ScrollAxis::X; }
    bool isVertical() const { return _scrollAxis == ScrollAxis::Y; }

    // ---- Touches ----
    void reactivate();
    // Ends a drag or glide where it is.
    void deactivate();
    PROPERTY bool disableMouseMovement() const { return _disableMouseMovement; }
    PROPERTY void setDisableMouseMovement(bool disable);
    // The same under a misleading name: true disables.
    PROPERTY bool enabled() const { return disableMouseMovement(); }
    PROPERTY void setEnabled(bool disable) { setDisableMouseMovement(disable); }
    // Meanwhile the buttons in the content hear nothing.
    PROPERTY bool isDragging() const { return _isDragging; }
    PROPERTY void setIsDragging(bool dragging);
    PROPERTY bool disableButtonsOnDrag() const { return _disableButtonsOnDrag; }
    PROPERTY void setDisableButtonsOnDrag(bool disable) { _disableButtonsOnDrag = disable; }

    // With one, the pane logs what it does.
    PROPERTY const Text& loggingId() const { return _loggingId; }
    PROPERTY void setLoggingId(Text id) { _loggingId = std::move(id); }

    void destroy() override;

protected:
    // What the constructor does with a view port. A subclass that has to work out its own passes none there, and calls
    // this.
    void ctorInit(Ref<Container> content, Rectangle viewPort, Ref<ScrollAxis> scrollAxis, bool contentSizeIsFixed,
        Ref<RaraClip> component);
    // The one that the art has in the component or beside it; null without a mouse, and then it is removed.
    Ref<ScrollBar> installScrollBar();

private:
    // On the first arrival on the stage.
    void setUp();
    void showViewPort();
    void measureContent();
    double clamped(double position) const;

    void onTouch(Ref<TouchEvent> event);
    void onTouchDown(Ref<Touch> touch);
    void onEnterFrame();
    void drag();
    void glide();
    void log(Text message) const;

    Ref<RaraClip> _component;
    Ref<Container> _content;
    // Stands for the length of the content, if the art has it.
    Ref<DisplayObject> contentSize;
    Rectangle _viewPort;
    Ref<ScrollAxis> _scrollAxis;
    // Makes empty parts of the view port hear touches.
    Ref<Container> _backgroundPane;
    // Takes them away from all that is in the content, while it is dragged.
    Ref<Container> _glassPane;

    FingerMotion _finger;
    double _positionOnTouchDown = 0;
    // It glides.
    bool continuesMovement = false;
    bool _isListening = false;
    bool _disableMouseMovement = false;
    bool _isDragging = false;
    bool _disableButtonsOnDrag = true;
    Ref<ButtonsDisabler> _buttonsDisabler;
    double _contentMaskedTopOrLeftLimit = 0;
    double _contentMaskedBottomOrRightLimit = NaN;
    double _velocityDegradation = VELOCITY_DEGRADATION;
    Text _loggingId;
    Ref<Signal<>> _contentLocationChanged = make<Signal<>>();
    Ref<Signal<bool>> _dragStateChanged = make<Signal<bool>>();
    Ref<Signal<>> _maskedAreaChanged = make<Signal<>>();
};

// A pane and its bar; the bar is null where there is none.
class InstalledScrollPane : public Object {
    CLASS()
public:
    InstalledScrollPane(Ref<ScrollPane> scrollPane, Ref<ScrollBar> scrollBar);

    const Ref<ScrollPane> scrollPane;
    const Ref<ScrollBar> scrollBar;
};
