#pragma once

#include "common/gui/FingerMotion.h"
#include "common/gui/swipelist/SwipablePanel.h"
#include "common/gui/swipelist/SwipeAxis.h"
#include "platform/display/Container.h"

#include <set>

class RaraClip;
class Tween;

// A row of pages of equal length, of which one is shown at a time. The player drags the list; when the finger is
// lifted, the list slides to the next page. Only the current page and those near it are on the stage.
//
//     auto list = make<SwipableList>(SwipeAxis::X);
//     list->configPanels(pages);
//     list->setViewport({0, 0, 800, 600});
//     parent->addChild(list); // From now on the list is there.
class SwipableList : public Container, public virtual Destroyable {
    CLASS()
public:
    // The speed of the finger from which the list starts moving, in pixels from one move to the next. From
    // SWIPE_MINIMAL_VELOCITY on, the list slides to the next page in that direction.
    static constexpr double DRAG_MINIMAL_VELOCITY = 5;
    static constexpr int SWIPE_MINIMAL_VELOCITY = 10;
    // How far the list can be dragged beyond its ends, as a fraction of a page.
    static constexpr double BOUNCE_AREA_RATIO = 0.15;
    static constexpr double DEFAULT_DRAG_MINIMAL_DISTANCE = 15;
    static constexpr double DEFAULT_DRAG_EASING = 1;
    // How long the list slides to a page by default, in seconds.
    static constexpr double DEFAULT_SWIPE_DURATION = 0.3;
    // How much a gliding list slows down in each frame, in pixels per frame.
    static constexpr double VELOCITY_DEGRADATION = 0.75;

    explicit SwipableList(Ref<SwipeAxis> swipeAxis);

    // ---- To be set before the list is added to the stage ----
    // Sets the pages of the list. Accepts a list of SwipablePanel and copies it.
    void configPanels(Ref<ListBase> panels);
    // The visible area of the list. Its length along the axis is that of a page.
    PROPERTY Rectangle viewport() const { return _viewport; }
    PROPERTY void setViewport(Rectangle viewport) { _viewport = viewport; }
    PROPERTY int spaceBetweenPanels() const { return _spaceBetweenPanels; }
    PROPERTY void setSpaceBetweenPanels(int pixels) { _spaceBetweenPanels = pixels; }
    PROPERTY void setStartingListPosition(int index);
    PROPERTY bool bounceEnabled() const { return _bounceEnabled; }
    PROPERTY void setBounceEnabled(bool enabled) { _bounceEnabled = enabled; }
    // The index of the last page that can be shown. This is the last page unless it is set.
    PROPERTY int lastReachablePanelPosition() const;
    PROPERTY void setLastReachablePanelPosition(int index) { _lastReachablePanelPosition = index; }
    // A continuous list glides freely, and can also stop between two pages. It never bounces at its ends.
    PROPERTY bool continuousList() const { return _continuousList; }
    PROPERTY void setContinuousList(bool continuous);
    // If true, all pages are on the stage all the time.
    PROPERTY bool showAllPanels() const { return _showAllPanels; }
    PROPERTY void setShowAllPanels(bool show) { _showAllPanels = show; }
    // The number of pages to keep on the stage on each side of the current one. If it isn't 0, pages are only added and
    // removed while the list stands still.
    PROPERTY int leftRightPanelsDisplayBuffer() const { return _leftRightPanelsDisplayBuffer; }
    PROPERTY void setLeftRightPanelsDisplayBuffer(int count) { _leftRightPanelsDisplayBuffer = count; }
    // If true, the list can also be dragged by the empty parts of its pages.
    PROPERTY bool viewPortTouchInterceptorEnabled() const { return _viewPortTouchInterceptorEnabled; }
    PROPERTY void setViewPortTouchInterceptorEnabled(bool enabled) { _viewPortTouchInterceptorEnabled = enabled; }

    // ---- Can be changed at any time ----
    // How long the list slides to a page, in seconds.
    PROPERTY double swipeDuration() const { return _swipeSeconds; }
    PROPERTY void setSwipeDuration(double seconds) { _swipeSeconds = seconds; }
    // The distance in pixels from which a slow movement counts as dragging.
    PROPERTY double dragMinimalDistance() const { return _dragMinimalDistance; }
    PROPERTY void setDragMinimalDistance(double distance) { _dragMinimalDistance = distance; }
    PROPERTY bool disableMouseMovement() const { return _disableMouseMovement; }
    PROPERTY void setDisableMouseMovement(bool disable);
    void reactivate();
    void deactivate();
    PROPERTY bool verbose() const { return _verbose; }
    PROPERTY void setVerbose(bool verbose) { _verbose = verbose; }

    // ---- Pages, once the list is initialised. The caller has to make sure that the index is valid ----
    void swipeToPanelIndex(int index);
    // Shows the page at once, without sliding.
    void changeToPanelIndex(int index);
    PROPERTY int listPosition() const { return _listPosition; }
    PROPERTY int panelCount() const { return _panels->size(); }
    Ref<SwipablePanel> getActivePanel();
    // Returns the page with this index, or null if there is none.
    Ref<SwipablePanel> getPanelAtPosition(int position);
    bool isPanelVisible(int index) const;

    PROPERTY Ref<SwipeAxis> swipeAxis() const { return _swipeAxis; }
    PROPERTY bool isInitialized() const { return _isInitialized; }
    // True from the moment when the finger really moves until shortly after the list has stopped.
    PROPERTY bool isMoving() const { return _isMoving; }
    PROPERTY void setIsMoving(bool moving);

    PROPERTY Ref<Signal<>> onInitialized() const { return _onInitialized; }
    // Dispatched when the list begins to slide to a page, even if that is the current one. Carries the page's index.
    PROPERTY Ref<Signal<int>> activePanelChangedSignal() const { return _activePanelChangedSignal; }
    PROPERTY Ref<Signal<bool>> movingStateChangedSignal() const { return _movingStateChangedSignal; }
    PROPERTY Ref<Signal<>> swipeTweenCompleted() const { return _swipeTweenCompleted; }
    // Dispatched when a touch ends that hasn't moved the list. Only a continuous list dispatches it, because others
    // slide back to a page after every touch.
    PROPERTY Ref<Signal<>> clicked() const { return _clicked; }

    // Destroys the list, but not its pages.
    void destroy() override;

private:
    void onAddedToStage();
    void onRemovedFromStage();
    void initListContent();
    bool isDestroyed() const { return _isInitialized && !_content; }

    // ---- Positions along the axis ----
    // The distance from the beginning of one page to that of the next.
    double panelDistance() const { return _swipeAxis->lengthOf(_viewport) + _spaceBetweenPanels; }
    // The position of the list in pages, such as 1.5 between the second and the third.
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
    // Ends the drag if `isLifted` is true. `event` is null if the list itself ends the drag, and not the player.
    void onStageMouseUp(Ref<TouchEvent> event, bool isLifted);

    // ---- Movement ----
    void onEnterFrame();
    void drag();
    void glide();
    void stopMovement();
    // Slides to this page, or if the index is negative, to where the finger has moved the list.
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
    // The indices of the pages that are on the stage.
    std::set<int> _visiblePanels;
    // The limits between which the list can be dragged.
    double _nearBound = 0, _farBound = 0;

    FingerMotion _finger;
    double _positionOnTouchDown = 0;
    // True while the list glides.
    bool continuesMovement = false;
    Ref<Tween> _swipeTween;
    // The timer after which the list no longer counts as moving.
    unsigned _movingTimeoutId = 0;
    bool _isActive = false;
    // The stage whose touches the list listens to; null if it doesn't.
    Ref<Stage> _heardStage;

    Ref<Signal<>> _onInitialized = make<Signal<>>();
    Ref<Signal<int>> _activePanelChangedSignal = make<Signal<int>>();
    Ref<Signal<bool>> _movingStateChangedSignal = make<Signal<bool>>();
    Ref<Signal<>> _swipeTweenCompleted = make<Signal<>>();
    Ref<Signal<>> _clicked = make<Signal<>>();
};
