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
    // The first callback takes the dot's index, the second one the event.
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

// The older row of dots, which knows no list: it tells its owner which page the player wants, and the owner sets which
// one is selected. Without a component it does nothing.
//
//     auto dots = make<NivoSlider>(clip, Function<void(int)>(this, &PayTable::moveToPage));
//     dots->init();
//     dots->setSelectedIndex(0);
class NivoSlider : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit NivoSlider(Ref<RaraClip> component, Function<void(int)> onClickCallback = nullptr,
        EventDispatcher::Listener onRollOverSliderPointCallback = nullptr, bool isCyclic = false);

    // Before init(), where the art has no dots or arrows of its own: by linkage names, any of which may be null.
    void configureDynamicPoints(Text pointName, int numberOfPoints, Text leftArrowName, Text rightArrowName);
    void init();

    void setSelectedIndex(int pointIndex);
    // 0 when none is selected.
    int getSelectedPointIndex() const;

    // Where arrows stand.
    double getLeftToFirstPointXPos() const;
    double getRightToLastPointXPos() const;
    PROPERTY Ref<RaraClip> component() const { return _component; }
    PROPERTY void setVisible(bool visible);
    void destroy() override;

    // ---- What all rows of dots have in common ----
    // Of a dot, the middle of the row being 0. Arrows are one before the first and one behind the last.
    static double getPointXPos(int index, int numberOfPoints, double distance);
    // One to the left (-1) or right (1); -1 when there is none.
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
    // What dots are made of: a pattern in the art, or else a linkage name.
    Ref<RaraClipDefinition> _pointDefinition;
    Text _pointName, _leftArrowName, _rightArrowName;
    int _numberOfPoints = 0;
    Ref<List<Ref<NivoSliderPoint>>> _points = make<List<Ref<NivoSliderPoint>>>();
    // Of either kind.
    Ref<Destroyable> _leftButton, _rightButton;
};
