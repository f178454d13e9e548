/*
 * Keeps a row of dots in step with a swipe list, in both directions. The constructor takes the
 * patterns out of the art, creates the dots and arrows, and then listens to the list. A touch goes
 * through moveTo(), which marks the dot and starts the swipe; a page change in the list comes back
 * through showIndex(). Both paths set `_currentIndex`, from which the arrows count.
 */
#include "common/gui/nivoslider/NivoSlider2.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/nivoslider/NivoSlider.h"
#include "common/gui/swipelist/SwipableList.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "runtime/Retire.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/ui/RaraClip.h"

NivoSliderPoint2::NivoSliderPoint2(Ref<SmartButton> button, int pointIndex) : _button(button), _pointIndex(pointIndex)
{
}

void NivoSliderPoint2::select()
{
    // Pressed is the look of the current page, and an unresponsive button can't start a swipe to
    // the page that is already shown.
    _button->setPressed(true);
    _button->setResponsive(false);
}

void NivoSliderPoint2::unselect()
{
    _button->setPressed(false);
    _button->setResponsive(true);
}

void NivoSliderPoint2::destroy() { _button = DestroyUtils::destroy(_button); }

Ref<NivoSlider2> NivoSlider2::createOnSwipableList(Ref<RaraClip> view, Ref<SwipableList> swipableList)
{
    return new NivoSlider2(view, swipableList);
}

NivoSlider2::NivoSlider2(Ref<RaraClip> view, Ref<SwipableList> swipableList) : _view(view), _swipableList(swipableList)
{
    _pointDefinition = takePattern("point");
    _isCyclic = view->getClientProperty("cyclic", false).toBoolean();
    _leftButtonDefinition = takePattern("leftButton");
    _rightButtonDefinition = takePattern("rightButton");
    _distanceBetweenPoints = view->getClientProperty("distanceBetweenPoints", 0).toNumber();
    if (swipableList) {
        // Create the dots before listening, because showIndex() works on the finished row.
        createPoints();
        swipableList->activePanelChangedSignal()->add(this, &NivoSlider2::showIndex);
        // The list may be initialized later than this row. Until then no position is read from it,
        // and no dot is selected here.
        if (swipableList->isInitialized())
            onListInitialized();
        else
            swipableList->onInitialized()->addOnce(this, &NivoSlider2::onListInitialized);
    }
    // Do this last, because the constructor fails if the art has no dots.
    view->putClientProperty("__NivoSlider__", Ref(this));
    notifyAspect<"NivoSlider.ctor">(this);
}

void NivoSlider2::onListInitialized() { showIndex(_swipableList->listPosition()); }

Ref<RaraClipDefinition> NivoSlider2::takePattern(Text name)
{
    auto clip = _view->fishRaraClip(name);
    GuiUtils::removeFromParent(clip);
    return clip ? clip->definition() : nullptr;
}

Ref<SmartButton> NivoSlider2::createButton(const Ref<RaraClipDefinition>& pattern, int index)
{
    auto clip = pattern->createRaraClip();
    double x = NivoSlider::getPointXPos(index, _numberOfPoints, _distanceBetweenPoints);
    GuiUtils::addChildAtLocation(_view, clip, {x, 0});
    return SmartButton::fromClip(clip);
}

void NivoSlider2::createPoints()
{
    // The count is taken once, so pages that are added to the list later get no dot.
    _numberOfPoints = _swipableList->panelCount();
    for (int i = 0; i < _numberOfPoints; ++i) {
        auto button = createButton(_pointDefinition, i);
        button->clicked()->add(this, [this, i] { moveTo(i); });
        _points->push(make<NivoSliderPoint2>(button, i));
    }
    // A single page needs no arrows, and art with only one arrow pattern gets none. So either both
    // arrows exist or neither does, and showIndex() needs to check only one.
    if (_numberOfPoints < 2 || !_leftButtonDefinition || !_rightButtonDefinition)
        return;
    // The indexes -1 and `_numberOfPoints` put the arrows one distance beyond the first and last
    // dots.
    _leftButton = createButton(_leftButtonDefinition, -1);
    _leftButton->clicked()->add(this, [this] { step(-1); });
    _rightButton = createButton(_rightButtonDefinition, _numberOfPoints);
    _rightButton->clicked()->add(this, [this] { step(1); });
}

void NivoSlider2::showIndex(int index)
{
    _currentIndex = index;
    for (auto point : _points)
        point->pointIndex() == index ? point->select() : point->unselect();
    if (!_leftButton)
        return;
    _leftButton->setEnabled(_isCyclic || index > 0);
    _rightButton->setEnabled(_isCyclic || index < _numberOfPoints - 1);
}

void NivoSlider2::moveTo(int index)
{
    // Show the new dot at once, before the list has arrived.
    showIndex(index);
    _swipableList->swipeToPanelIndex(index);
}

void NivoSlider2::step(int direction)
{
    // Count from `_currentIndex`, which moveTo() sets at once, and not from the list, which may
    // still be moving. Two quick touches of the right arrow on page 1 thus lead to page 3.
    int index = NivoSlider::getNeighbour(_currentIndex, direction, _numberOfPoints, _isCyclic);
    if (index >= 0)
        moveTo(index);
}

void NivoSlider2::destroy()
{
    if (!_view)
        return;
    _view->gotoEmpty();
    DestroyUtils::destroyAll(_points);
    DestroyUtils::destroyAll(arrayOf(_leftButton, _rightButton));
    retire(this);
}
