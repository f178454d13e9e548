#pragma once

#include "common/gui/SmartButton.h"

class RaraClip;
class RaraClipDefinition;
class SwipableList;

// A dot of a NivoSlider2. The dot of the current page looks pressed and ignores touches.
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

// A row of dots below a swipe list, one for each page. Touching a dot moves the list to its page; arrows at both ends
// of the row move it by one page. The art has the pattern "point" for the dots, and may have "leftButton" and
// "rightButton" for the arrows. Its client properties are "distanceBetweenPoints" and "cyclic".
class NivoSlider2 : public Object, public virtual Destroyable {
    CLASS()
public:
    static Ref<NivoSlider2> createOnSwipableList(Ref<RaraClip> view, Ref<SwipableList> swipableList);
    // Removes the dots and the arrows. Doesn't change the swipe list.
    void destroy() override;

private:
    NivoSlider2(Ref<RaraClip> view, Ref<SwipableList> swipableList);
    // Removes the child with this name, and returns its definition, from which copies of it can be created. Returns
    // null if the child doesn't exist.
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
