#pragma once

#include "common/gui/FingerMotion.h"
#include "common/gui/swipelist/SwipablePanel.h"
#include "common/gui/swipelist/SwipeAxis.h"
#include "platform/display/Container.h"

#include <set>

class RaraClip;
class Tween;

// Pages of one length in a row, of which one is shown at a time. A finger drags them; when it leaves, the list slides
// to the page that it was sent to. Only the pages around that one are on the stage.
//
//     auto list = make<SwipableList>(SwipeAxis::X);
//     list->configPanels(pages);
//     list->setViewport({0, 0, 800, 600});
//     parent->addChild(list); // From now on the list is there.
class SwipableList : public Container, public virtual Destroyable {
    CLASS()
public:
    // Of the finger, in pixels from one move to the next: what is faster is a movement, or sends the list that way.
    static constexpr double DRAG_MINIMAL_VELOCITY = 5;
    static constexpr int SWIPE_MINIMAL_VELOCITY = 10;
    // How far it can be dragged beyond its ends, as a part of a page.
    static constexpr double BOUNCE_AREA_RATIO = 0.15;
    static constexpr double DEFAULT_DRAG_MINIMAL_DISTANCE = 15;
    static constexpr double DEFAULT_DRAG_EASING = 1;
    // Duration in seconds.
    static constexpr double DEFAULT_SWIPE_DURATION = 0.3;
    // What a glide loses in each frame, in pixels a frame.
    static constexpr double VELOCITY_DEGRADATION = 0.75;

    explicit SwipableList(Ref<SwipeAxis> swipeAxis);

    // ---- Before it comes to the stage ----
    // A list of SwipablePanel, which is copied.
    void configPanels(Ref<ListBase> panels);
    // The mask of the list; its length along the axis is that of a page.
    PROPERTY Rectangle viewport() const { return _viewport; }
    PROPERTY void setViewport(Rectangle viewport) { _viewport = viewport; }
    PROPERTY int spaceBetweenPanels() const { return _spaceBetweenPanels; }
    PROPERTY void setSpaceBetweenPanels(int pixels) { _spaceBetweenPanels = pixels; }
    PROPERTY void setStartingListPosition(int index);
    PROPERTY bool bounceEnabled() const { return _bounceEnabled; }
    PROPERTY void setBounceEnabled(bool enabled) { _bounceEnabled = enabled; }
    // The last page unless it is set.
    PROPERTY int lastReachablePanelPosition() const;
    PROPERTY void setLastReachablePanelPosition(int index) { _lastReachablePanelPosition = index; }
    // Glides freely, and stops between pages too. Then it never bounces.
    PROPERTY bool continuousList() const { return _continuousList; }
    PROPERTY void setContinuousList(bool continuous);
    // All pages stay on the stage.
    PROPERTY bool showAllPanels() const { return _showAllPanels; }
    PROPERTY void setShowAllPanels(bool show) { _showAllPanels = show; }
    // So many more on each side do. Then pages only come and go while the list rests.
    PROPERTY int leftRightPanelsDisplayBuffer() const { return _leftRightPanelsDisplayBuffer; }
    PROPERTY void setLeftRightPanelsDisplayBuffer(int count) { _leftRightPanelsDisplayBuffer = count; }
    // Whether it can be dragged between its pages' contents too.
    PROPERTY bool viewPortTouchInterceptorEnabled() const { return _viewPortTouchInterceptorEnabled; }
    PROPERTY void setViewPortTouchInterceptorEnabled(bool enabled) { _viewPortTouchInterceptorEnabled = enabled; }

    // ---- At any time ----
    // Duration in seconds.
    PROPERTY double swipeDuration() const { return _swipeSeconds; }
    PROPERTY void setSwipeDuration(double seconds) { _swipeSeconds = seconds; }
    // In pixels; what is shorter, and slow, is no movement.
    PROPERTY double dragMinimalDistance() const { return _dragMinimalDistance; }
    PROPERTY void setDragMinimalDistance(double distance) { _dragMinimalDistance = distance; }
    PROPERTY bool disableMouseMovement() const { return _disableMouseMovement; }
    PROPERTY void setDisableMouseMovement(bool disable);
    void reactivate();
    void deactivate();
    PROPERTY bool verbose() const { return _verbose; }
    PROPERTY void setVerbose(bool verbose) { _verbose = verbose; }

    // ---- Its pages, once it is initialised. Whoever asks for one keeps the index within them ----
    void swipeToPanelIndex(int index);
    // At once.
    void changeToPanelIndex(int index);
    PROPERTY int listPosition() const { return _listPosition; }
    PROPERTY int panelCount() const { return _panels->size(); }
    Ref<SwipablePanel> getActivePanel();
    // Null beyond the pages.
    Ref<SwipablePanel> getPanelAtPosition(int position);
    bool isPanelVisible(int index) const;

    PROPERTY Ref<SwipeAxis> swipeAxis() const { return _swipeAxis; }
    PROPERTY bool isInitialized() const { return _isInitialized; }
    // From the first real movement of the finger to a moment after the list has come to rest.
    PROPERTY bool isMoving() const { return _isMoving; }
    PROPERTY void setIsMoving(bool moving);

    PROPERTY Ref<Signal<>> onInitialized() const { return _onInitialized; }
    // When the list begins to slide to a page, be it the same.
    PROPERTY Ref<Signal<int>> activePanelChangedSignal() const { return _activePanelChangedSignal; }
    PROPERTY Ref<Signal<bool>> movingStateChangedSignal() const { return _movingStateChangedSignal; }
    PROPERTY Ref<Signal<>> swipeTweenCompleted() const { return _swipeTweenCompleted; }
    // Only of a continuous list: another one slides back after each touch.
    PROPERTY Ref<Signal<>> clicked() const { return _clicked; }

    // The pages are left to their owner.
    void destroy() override;

private:
    void onAddedToStage();
    void onRemovedFromStage();
    void initListContent();
    bool isDestroyed() const { return _isInitialized && !_content; }

    // ---- Where pages are, along the axis ----
    // From one page to the next.
    double panelDistance() const { return _swipeAxis->lengthOf(_viewport) + _spaceBetweenPanels; }
    // In pages, with fractions.
    double fractionalPosition() const;
    int withinReach(double index) const;

    // ---- Pages come and go ----
    void addAndRemovePanelsByPosition();
    void addAndRemovePanelsWhileMoving();
    void addPanelByIndex(int index);
    void removePanelByIndex(int index);
    Ref<SwipablePanel> panelAt(int index) const;

    // ---- Touches ----
    void hearStage();
    void leaveStage();
    void onStageTouch(Ref<TouchEvent> event);
    void onTouchDown(Ref<Touch> touch);
    void onTouchMoved();
    // Without an event it is let go of by the list itself.
    void onStageMouseUp(Ref<TouchEvent> event, bool isLifted);

    // ---- Movement ----
    void onEnterFrame();
    void drag();
    void glide();
    void stopMovement();
    // Where the finger sends it, without an index.
    void swipePanelsToPosition(int index = -1);
    bool isSwipingRightOrBottom() const;
    void onSwipeTweenCompleted();
    void comeToRest();

    Ref<SwipeAxis> _swipeAxis;
    Ref<List<Ref<SwipablePanel>>> _panels = make<List<Ref<SwipablePanel>>>();
    Rectangle _viewport;
    int _spaceBetweenPanels = 0;
    int _listPosition = 0;
    int _lastReachablePanelPosition = -1;
    int _leftRightPanelsDisplayBuffer = 0;
    double _swipeSeconds = DEFAULT_SWIPE_DURATION;
    double _dragMinimalDistance = DEFAULT_DRAG_MINIMAL_DISTANCE;
    bool _bounceEnabled = true;
    bool _showAllPanels = false;
    bool _continuousList = false;
    bool _disableMouseMovement = false;
    bool _viewPortTouchInterceptorEnabled = true;
    bool _verbose = false;
    bool _isInitialized = false;
    bool _isMoving = false;

    Ref<RaraClip> _content;
    // By their indices.
    std::set<int> _visiblePanels;
    // How far the content can be dragged.
    double _nearBound = 0, _farBound = 0;

    FingerMotion _finger;
    double _positionOnTouchDown = 0;
    // It glides.
    bool continuesMovement = false;
    Ref<Tween> _swipeTween;
    // Of the moment after which it no longer counts as moving.
    unsigned _movingTimeoutId = 0;
    bool _isActive = false;
    // While it hears its touches.
    Ref<Stage> _heardStage;

    Ref<Signal<>> _onInitialized = make<Signal<>>();
    Ref<Signal<int>> _activePanelChangedSignal = make<Signal<int>>();
    Ref<Signal<bool>> _movingStateChangedSignal = make<Signal<bool>>();
    Ref<Signal<>> _swipeTweenCompleted = make<Signal<>>();
    Ref<Signal<>> _clicked = make<Signal<>>();
};
