#pragma once

#include "common/gui/SmartButton.h"

class RaraClip;
class RaraClipDefinition;
class SwipableList;

// A dot of a NivoSlider2. That of the page on show looks pressed, and can't be.
class NivoSliderPoint2 : public Object, public virtual Destroyable {
    CLASS()
public:
    NivoSliderPoint2(Ref<SmartButton> button, int pointIndex);
    void select();
    void unselect();
    PROPERTY Ref<SmartButton> button() const { return _button; }
    PROPERTY int pointIndex() const { return _pointIndex; }
    void destroy() override;

private:
    Ref<SmartButton> _button;
    int _pointIndex;
};

// The row of dots below a swipe list, one for each page. A touched dot sends the list to its page, and so do the arrows
// at the ends of the row. The art has a pattern for the dots, "point", and may have two for the arrows, "leftButton"
// and "rightButton"; its client properties are "distanceBetweenPoints" and "cyclic".
class NivoSlider2 : public Object, public virtual Destroyable {
    CLASS()
public:
    static Ref<NivoSlider2> createOnSwipableList(Ref<RaraClip> view, Ref<SwipableList> swipableList);
    // The list stays as it is.
    void destroy() override;

private:
    NivoSlider2(Ref<RaraClip> view, Ref<SwipableList> swipableList);
    // Its definition; the child itself is removed. Null when there is none.
    Ref<RaraClipDefinition> takePattern(Text name);
    void createPoints();
    Ref<SmartButton> createButton(const Ref<RaraClipDefinition>& pattern, int index);
    void onListInitialized();
    void showIndex(int index);
    void moveTo(int index);
    void step(int direction);

    Ref<RaraClip> _view;
    Ref<SwipableList> _swipableList;
    Ref<RaraClipDefinition> _pointDefinition, _leftButtonDefinition, _rightButtonDefinition;
    int _numberOfPoints = 0;
    double _distanceBetweenPoints = 0;
    bool _isCyclic = false;
    int _currentIndex = 0;
    Ref<List<Ref<NivoSliderPoint2>>> _points = make<List<Ref<NivoSliderPoint2>>>();
    Ref<SmartButton> _leftButton, _rightButton;
};
