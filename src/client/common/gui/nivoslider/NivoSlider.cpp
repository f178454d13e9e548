/*
 * Shows a row of dots with optional arrows and reports the wanted page through a callback. init()
 * collects the dots and arrows from the art, or creates them from a pattern or a named clip. A
 * click on a dot or an arrow only calls the callback; the selection changes when the owner answers
 * with setSelectedIndex(). The selected index isn't stored but read back from the dots. The static
 * methods hold the arithmetic of positions and neighbours, which NivoSlider2 uses too.
 */
#include "common/gui/nivoslider/NivoSlider.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/SuperButton.h"
#include "common/utils/DestroyUtils.h"
#include "runtime/Retire.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/ui/RaraClip.h"

NivoSliderPoint::NivoSliderPoint(Ref<NivoSlider> slider, Ref<RaraClip> component, int pointIndex,
    Function<void(int)> onClickCallback, EventDispatcher::Listener onRollOverCallback)
    : _slider(slider), _component(component), _pointIndex(pointIndex), _onClickCallback(onClickCallback)
{
    if (!component)
        return;
    _selectedPoint = component->fish("selectedPoint");
    // Only the unselected child listens for clicks, so touching the dot of the current page
    // reports nothing.
    _selectedPoint->setTouchable(false);
    _unselectedPoint = component->fish("unselectedPoint");
    _unselectedPoint->addEventListener("click", {this, &NivoSliderPoint::onClick});
    if (onRollOverCallback)
        _unselectedPoint->addEventListener("rollOver", onRollOverCallback);
}

void NivoSliderPoint::onClick()
{
    if (_onClickCallback)
        _onClickCallback(_pointIndex);
}

// The visibility of the child is the only record of the selection, so art that shows
// "selectedPoint" from the beginning counts as selected until setSelected() is called.
bool NivoSliderPoint::selected() const { return _selectedPoint && _selectedPoint->visible(); }

void NivoSliderPoint::setSelected(bool selected)
{
    _selectedPoint->setVisible(selected);
    _unselectedPoint->setVisible(!selected);
}

NivoSlider::NivoSlider(Ref<RaraClip> component, Function<void(int)> onClickCallback,
    EventDispatcher::Listener onRollOverSliderPointCallback, bool isCyclic)
    : _component(component), _onClickCallback(onClickCallback),
      _onRollOverSliderPointCallback(onRollOverSliderPointCallback), _isCyclic(isCyclic)
{
}

void NivoSlider::configureDynamicPoints(Text pointName, int numberOfPoints, Text leftArrowName, Text rightArrowName)
{
    _pointName = pointName;
    _numberOfPoints = numberOfPoints;
    _leftArrowName = leftArrowName;
    _rightArrowName = rightArrowName;
}

// Looks for SuperButton arrows first. The SmartButton arrows are a fallback under other names, and
// come last because their positions need the distance that is read here.
void NivoSlider::init()
{
    if (!_component)
        return;
    _leftButton = findSuperButton("leftButton", -1);
    _rightButton = findSuperButton("rightButton", 1);
    // The pattern serves only as a model for copies, so it must not stay visible among the dots.
    if (auto pattern = _component->fishRaraClip("pointReference")) {
        _pointDefinition = pattern->definition();
        pattern->removeFromParent();
    }
    _distanceBetweenPoints = _component->getClientProperty("xDistanceBetweenPoints", 0).toNumber();
    // The size of the list is the index of the next dot, so the loop ends at the first index
    // without a clip. With "sliderPoint0", "sliderPoint1" and "sliderPoint3" in the art, the row
    // has two dots.
    while (auto clip = createPoint(_points->size()))
        _points->push(
            make<NivoSliderPoint>(this, clip, _points->size(), _onClickCallback, _onRollOverSliderPointCallback));
    if (!_leftButton)
        _leftButton = findOrCreateSmartButton("leftSmartButton", _leftArrowName, getLeftToFirstPointXPos(), -1);
    if (!_rightButton)
        _rightButton = findOrCreateSmartButton("rightSmartButton", _rightArrowName, getRightToLastPointXPos(), 1);
}

Ref<RaraClip> NivoSlider::createPoint(int index)
{
    // Without a pattern or a clip name, the dots are those placed in the art, and
    // `_numberOfPoints` plays no part.
    if (!_pointDefinition && _pointName.isNull())
        return _component->fishRaraClip(Text("sliderPoint") + index);
    // Created dots need a count from configureDynamicPoints(). It is 0 by default, which gives no
    // dots even if the art has a pattern.
    if (index >= _numberOfPoints)
        return nullptr;
    auto clip = _pointDefinition ? _pointDefinition->createRaraClip() : GuiUtils::createClipIfExists(_pointName);
    if (clip)
        GuiUtils::addChildAtLocation(
            _component, clip, {getPointXPos(index, _numberOfPoints, _distanceBetweenPoints), 0});
    return clip;
}

Ref<Destroyable> NivoSlider::findSuperButton(Text name, int direction)
{
    auto clip = _component->fishRaraClip(name);
    if (!clip)
        return nullptr;
    auto button = make<SuperButton>(clip);
    button->clicked()->add(this, [this, direction] { step(direction); });
    return button;
}

Ref<Destroyable> NivoSlider::findOrCreateSmartButton(Text name, Text symbolName, double x, int direction)
{
    auto clip = _component->fishRaraClip(name);
    if (!clip && !symbolName.isNull()) {
        clip = GuiUtils::createClip(symbolName);
        GuiUtils::addChildAtLocation(_component, clip, {x, 0});
    }
    if (!clip)
        return nullptr;
    auto button = SmartButton::fromClip(clip);
    button->clicked()->add(this, [this, direction] { step(direction); });
    return button;
}

void NivoSlider::step(int direction)
{
    // At the end of a row that isn't cyclic the neighbour is -1, and the callback isn't called.
    int index = getNeighbour(getSelectedPointIndex(), direction, _points->size(), _isCyclic);
    if (index >= 0 && _onClickCallback)
        _onClickCallback(index);
}

// An arrow can be of either class, so the class is found at run time.
static void enable(const Ref<Destroyable>& button, bool enabled)
{
    if (auto smartButton = as<SmartButton>(button))
        smartButton->setEnabled(enabled);
    else if (auto superButton = as<SuperButton>(button))
        superButton->setEnabled(enabled);
}

void NivoSlider::setSelectedIndex(int pointIndex)
{
    if (!_component)
        return;
    for (int i = 0; i < _points->size(); ++i)
        (*_points)[i]->setSelected(i == pointIndex);
    // In a cyclic row both arrows lead somewhere from any dot, so they are left as they are.
    if (_isCyclic)
        return;
    enable(_leftButton, pointIndex > 0);
    enable(_rightButton, pointIndex < _points->size() - 1);
}

int NivoSlider::getSelectedPointIndex() const
{
    for (int i = 0; i < _points->size(); ++i)
        if ((*_points)[i]->selected())
            return i;
    return 0;
}

double NivoSlider::getPointXPos(int index, int numberOfPoints, double distance)
{
    // Three dots at distance 20 are at -20, 0 and 20, and the arrows, with indexes -1 and 3, at
    // -40 and 40. The division must not be an integer one: four dots are centred on index 1.5.
    return distance * (index - (numberOfPoints - 1) / 2.);
}

int NivoSlider::getNeighbour(int index, int direction, int numberOfPoints, bool isCyclic)
{
    int neighbour = index + direction;
    if (neighbour >= 0 && neighbour < numberOfPoints)
        return neighbour;
    // In a row of five, a step right from index 4 gives 5, which is out of range: the result is 0
    // if the row is cyclic, otherwise -1.
    return isCyclic ? (direction < 0 ? numberOfPoints - 1 : 0) : -1;
}

double NivoSlider::getLeftToFirstPointXPos() const { return getPointXPos(-1, _numberOfPoints, _distanceBetweenPoints); }
double NivoSlider::getRightToLastPointXPos() const
{
    return getPointXPos(_numberOfPoints, _numberOfPoints, _distanceBetweenPoints);
}

void NivoSlider::setVisible(bool visible)
{
    if (_component)
        _component->setVisible(visible);
}

void NivoSlider::destroy()
{
    // Only the arrows are Destroyable; the dots are plain objects.
    DestroyUtils::destroyAll(arrayOf(_leftButton, _rightButton));
    retire(this);
}
