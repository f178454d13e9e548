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

// Shows a part of a long content and lets the player drag it. When the finger is lifted, the content glides on; it
// stops at its ends. Positions are those of the content: 0 shows its beginning, negative values show later parts.
//
//     auto pane = ScrollPane::installScrollPaneOnRaraClip(popup->getRaraClip("list"), ScrollAxis::Y);
//     pane->changeContentPosition(-300);
class ScrollPane : public Object, public virtual Destroyable {
    CLASS()
public:
    // The distance in pixels from which a touch counts as dragging.
    static constexpr double DEFAULT_DRAG_MINIMAL_DISTANCE = 50;
    // How far the content moves for each pixel that the finger moves.
    static constexpr double DEFAULT_DRAG_EASING = 0.7;
    // How much a gliding content slows down in each frame, in pixels per frame.
    static constexpr double VELOCITY_DEGRADATION = 1.5;

    // Makes a scroll pane of a clip with the children "content" and "bounds". A child "scrollBar", in the clip or next
    // to it, is connected to the pane. On platforms with a mouse, only the scroll bar moves the content; on others, the
    // scroll bar is removed.
    static Ref<InstalledScrollPane> installOnRaraClip(
        Ref<RaraClip> clip, Ref<ScrollAxis> axis, bool clearContent = false);
    static Ref<ScrollPane> installScrollPaneOnRaraClip(
        Ref<RaraClip> clip, Ref<ScrollAxis> axis, bool clearContent = false);

    // `component` is the clip that receives the touches. If it is null, the pane creates one, which the caller has to
    // place. The content's length is always measured, whatever `contentSizeIsFixed` says; a child "contentSize" of the
    // content can stand for its length.
    ScrollPane(Ref<Container> content, std::optional<Rectangle> viewPort, Ref<ScrollAxis> scrollAxis,
        bool contentSizeIsFixed = true, Ref<RaraClip> component = nullptr);

    // ---- Moving. The content can't be moved beyond its limits ----
    void changeContentPosition(double position);
    // Dispatches `contentLocationChanged` again, so that listeners update although the content hasn't moved.
    void refresh();
    // Returns a task that moves the content from its current position to the target position.
    Ref<TweenTask> createTweenToPositionTask(double targetPosition, double durationSeconds, Easing ease = {});
    PROPERTY double contentPos() const;
    // Tells the pane how long its content is, which determines how far the player can drag it. Doesn't move the
    // content.
    void setContentHeightOrWidth(double length);
    // The highest position to which the content can be moved.
    PROPERTY double contentMaskedTopOrLeftLimit() const { return _contentMaskedTopOrLeftLimit; }
    PROPERTY void setContentMaskedTopOrLeftLimit(double limit) { _contentMaskedTopOrLeftLimit = limit; }
    // The lowest position to which the content can be moved: there, its end is visible. NaN until the content has been
    // measured.
    PROPERTY double contentMaskedBottomOrRightLimit() const { return _contentMaskedBottomOrRightLimit; }
    PROPERTY void setContentMaskedBottomOrRightLimit(double limit) { _contentMaskedBottomOrRightLimit = limit; }
    PROPERTY double velocityDegradation() const { return _velocityDegradation; }
    PROPERTY void setVelocityDegradation(double velocity) { _velocityDegradation = velocity; }

    // Dispatched each time the content's position is set, even to the same value. That is in every frame while a finger
    // is on the pane.
    PROPERTY Ref<Signal<>> contentLocationChanged() const { return _contentLocationChanged; }
    PROPERTY Ref<Signal<bool>> dragStateChanged() const { return _dragStateChanged; }
    // A signal that owners and scripts can use. The pane itself never dispatches it.
    PROPERTY Ref<Signal<>> maskedAreaChanged() const { return _maskedAreaChanged; }

    // ---- Parts ----
    PROPERTY Ref<RaraClip> component() const { return _component; }
    PROPERTY Ref<Container> content() const { return _content; }
    // The area in which the content is visible, in the coordinates of the pane's clip.
    PROPERTY Rectangle viewPort() const { return _viewPort; }
    PROPERTY void setViewPort(Rectangle viewPort);
    // The length of the visible area along the axis in which the content moves.
    PROPERTY double viewPortSize() const { return _scrollAxis->lengthOf(_viewPort); }
    PROPERTY Ref<ScrollAxis> scrollAxis() const { return _scrollAxis; }
    bool isHorizontal() const { return _scrollAxis == ScrollAxis::X; }
    bool isVertical() const { return _scrollAxis == ScrollAxis::Y; }

    // ---- Touches ----
    void reactivate();
    // Ignores touches from now on. A content that is being dragged or gliding stops where it is.
    void deactivate();
    PROPERTY bool disableMouseMovement() const { return _disableMouseMovement; }
    PROPERTY void setDisableMouseMovement(bool disable);
    // The same as `disableMouseMovement`, in spite of the name: true means disabled.
    PROPERTY bool enabled() const { return disableMouseMovement(); }
    PROPERTY void setEnabled(bool disable) { setDisableMouseMovement(disable); }
    // True while the player drags the content. Its buttons ignore touches meanwhile.
    PROPERTY bool isDragging() const { return _isDragging; }
    PROPERTY void setIsDragging(bool dragging);
    PROPERTY bool disableButtonsOnDrag() const { return _disableButtonsOnDrag; }
    PROPERTY void setDisableButtonsOnDrag(bool disable) { _disableButtonsOnDrag = disable; }

    // The name under which the pane logs what it does. If it isn't set, the pane logs nothing.
    PROPERTY const Text& loggingId() const { return _loggingId; }
    PROPERTY void setLoggingId(Text id) { _loggingId = std::move(id); }

    void destroy() override;

protected:
    // Does the work of the constructor. A subclass that has to compute its visible area first passes none to the
    // constructor, and calls this later.
    void ctorInit(Ref<Container> content, Rectangle viewPort, Ref<ScrollAxis> scrollAxis, bool contentSizeIsFixed,
        Ref<RaraClip> component);
    // Connects the scroll bar that the art has in the pane's clip or next to it. On platforms without a mouse, removes
    // it and returns null.
    Ref<ScrollBar> installScrollBar();

private:
    // Prepares the pane when its clip is added to the stage for the first time: measures the content and listens to
    // touches.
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
    // A child of the content that shows how long the content is; null if the art has none.
    Ref<DisplayObject> contentSize;
    Rectangle _viewPort;
    Ref<ScrollAxis> _scrollAxis;
    // Lets the player also drag the content by its empty parts.
    Ref<Container> _backgroundPane;
    // Covers the content while it is dragged, so that nothing in it is touched.
    Ref<Container> _glassPane;

    FingerMotion _finger;
    double _positionOnTouchDown = 0;
    // True while the content glides.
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

// A scroll pane and its scroll bar, which is null if there is none.
class InstalledScrollPane : public Object {
    CLASS()
public:
    InstalledScrollPane(Ref<ScrollPane> scrollPane, Ref<ScrollBar> scrollBar);

    const Ref<ScrollPane> scrollPane;
    const Ref<ScrollBar> scrollBar;
};
