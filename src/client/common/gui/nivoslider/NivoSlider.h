#pragma once

#include "common/gui/Destroyable.h"
#include "platform/events/EventDispatcher.h"

class DisplayObject;
class NivoSlider;
class RaraClip;
class RaraClipDefinition;

// A dot of a NivoSlider: a clip with the children "selectedPoint" and "unselectedPoint", of which one is visible.
class NivoSliderPoint : public Object {
    CLASS()
public:
    // The first callback is called with the dot's index when the player clicks the dot. The second one is called with
    // the event when the pointer moves over it.
    NivoSliderPoint(Ref<NivoSlider> slider, Ref<RaraClip> component, int pointIndex,
        Function<void(int)> onClickCallback, EventDispatcher::Listener onRollOverCallback = nullptr);
    PROPERTY bool selected() const;
    PROPERTY void setSelected(bool selected);
    PROPERTY Ref<RaraClip> component() const { return _component; }

private:
    void onClick();

    Ref<NivoSlider> _slider;
    Ref<RaraClip> _component;
    Ref<DisplayObject> _selectedPoint, _unselectedPoint;
    int _pointIndex;
    Function<void(int)> _onClickCallback;
};

// An older row of dots, one for each page of a list. Unlike a NivoSlider2, it isn't connected to the list: it tells its
// owner which page the player wants, and the owner sets which dot is selected. Without a component it does nothing.
//
//     auto dots = make<NivoSlider>(clip, Function<void(int)>(this, &PayTable::moveToPage));
//     dots->init();
//     dots->setSelectedIndex(0);
class NivoSlider : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit NivoSlider(Ref<RaraClip> component, Function<void(int)> onClickCallback = nullptr,
        EventDispatcher::Listener onRollOverSliderPointCallback = nullptr, bool isCyclic = false);

    // Sets the names of the clips from which the dots and arrows are created if the art has none. The names may be
    // null. Must be called before init().
    void configureDynamicPoints(Text pointName, int numberOfPoints, Text leftArrowName, Text rightArrowName);
    void init();

    void setSelectedIndex(int pointIndex);
    // Returns the index of the selected dot, or 0 if none is selected.
    int getSelectedPointIndex() const;

    // Returns the position of the left arrow. getRightToLastPointXPos() returns that of the right arrow.
    double getLeftToFirstPointXPos() const;
    double getRightToLastPointXPos() const;
    PROPERTY Ref<RaraClip> component() const { return _component; }
    PROPERTY void setVisible(bool visible);
    void destroy() override;

    // ---- For all rows of dots ----
    // Returns the horizontal position of a dot; 0 is the middle of the row. An arrow has the index before the first dot
    // or after the last one.
    static double getPointXPos(int index, int numberOfPoints, double distance);
    // Returns the index of the next dot to the left (`direction` -1) or to the right (1), or -1 if there is none.
    static int getNeighbour(int index, int direction, int numberOfPoints, bool isCyclic);

private:
    Ref<RaraClip> createPoint(int index);
    Ref<Destroyable> findSuperButton(Text name, int direction);
    Ref<Destroyable> findOrCreateSmartButton(Text name, Text symbolName, double x, int direction);
    void step(int direction);

    Ref<RaraClip> _component;
    Function<void(int)> _onClickCallback;
    EventDispatcher::Listener _onRollOverSliderPointCallback;
    bool _isCyclic;
    double _distanceBetweenPoints = 0;
    // The pattern in the art from which the dots are created. If it is null, they are created from the clip that is
    // named `_pointName`.
    Ref<RaraClipDefinition> _pointDefinition;
    Text _pointName, _leftArrowName, _rightArrowName;
    int _numberOfPoints = 0;
    Ref<List<Ref<NivoSliderPoint>>> _points = make<List<Ref<NivoSliderPoint>>>();
    // The arrows at the two ends of the row. Each is a SuperButton or a SmartButton.
    Ref<Destroyable> _leftButton, _rightButton;
};
