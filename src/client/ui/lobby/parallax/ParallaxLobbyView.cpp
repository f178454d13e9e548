/*
 * Turns the floors in the lobby's data into floor views and moves the player between them one at a
 * time. processClip() collects the clips and enters the first floor. From then on switchFloor()
 * builds a task sequence: load the packages if needed, hide and leave the old floor, enter and
 * show the new one. _current changes only in enterFloor(), so the old floor counts as current
 * until that step runs. While _switch is set, no second sequence can start.
 */
#include "ui/lobby/parallax/ParallaxLobbyView.h"

#include "ApplicationRestartHelper.h"
#include "GameSignals.h"
#include "common/gui/ClipVisibilityTask.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "data/parallaxlobby/ParallaxLobby.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "pm/LobbyPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/LobbyRaraPaks.h"

ParallaxLobbyView::ParallaxLobbyView()
{
    instance = this;
    ApplicationRestartHelper::onNextRestart(&ParallaxLobbyView::reset);
}

void ParallaxLobbyView::reset()
{
    lastFloorView = nullptr;
    instance = nullptr;
}

void ParallaxLobbyView::processClip(Ref<RaraClip> mainContainer)
{
    if (notifyAspect<"ParallaxLobbyView.processClip">(this, mainContainer))
        return;
    auto clip = mainContainer->fishRaraClip("parallaxLobbyPanel");
    if (!clip)
        return;
    // Hidden before the check for a lobby, so that the panel doesn't stay on the screen when there
    // is no data for it.
    clip->setVisible(false);
    auto lobby = LobbyPm::instance->parallaxLobby();
    if (!lobby)
        return;
    _component = clip;
    _floorHolder = clip->fishRaraClip("parallaxLobbyHolder");
    // A remembered view is used again if its floor is still in the data, so its scroll position
    // survives a visit to a room. Other floors get new views, whose index is the size of the list
    // before the push: 0, 1, 2 and so on.
    for (auto floor : lobby->getFloors(LobbyType::Slots))
        _floorViews->push(lastFloorView && lastFloorView->floor() == floor
                ? lastFloorView
                : make<ParallaxLobbyFloorView>(floor, _floorViews->size()));
    GameSignals::instance->lobbyBecameVisible->addOnce(this, &ParallaxLobbyView::repositionFloorView);
    switchFloor(lastFloorView ? lastFloorView : getFloorView(LobbyType::Slots, 0), false);
}

Ref<ParallaxLobbyFloorView> ParallaxLobbyView::getFloorView(Ref<LobbyType> lobbyType, int index)
{
    if (auto replaced =
            notifyAspect<"ParallaxLobbyView.getFloorView", Ref<ParallaxLobbyFloorView>>(this, lobbyType, index))
        return *replaced;
    return index >= 0 && index < _floorViews->size() ? (*_floorViews)[index] : nullptr;
}

// ---- From floor to floor ----

void ParallaxLobbyView::switchFloor(Ref<ParallaxLobbyFloorView> target, bool animate)
{
    using Self = ParallaxLobbyView;
    if (notifyAspect<"ParallaxLobbyView.switchFloor">(this, target, animate))
        return;
    if (!target || target == _current || _switch)
        return;
    auto tasks = make<TaskSequence>();
    // Loading comes first, so that the old floor stays in view until the packages for the new one
    // are there.
    if (auto pak = RaraPakLibrary::getLibrary(target->floor()->pakUrl); !pak || !pak->isInGpu())
        appendLoading(tasks, target);
    if (_current) {
        // The clip is hidden before leaveFloor() runs, because that step frees pictures that the
        // clip still shows.
        tasks->appendTask(make<ClipVisibilityTask>(_current->component(), false, animate, "", false));
        tasks->appendMethod({this, &Self::leaveFloor}, {target});
    }
    tasks->appendMethod({this, &Self::enterFloor}, {target});
    tasks->appendTask(make<ClipVisibilityTask>(target->component(), true, animate));
    // The handlers and _switch are set before execute(). If the sequence ended at once, a later
    // assignment would leave _switch set and block each further switch.
    tasks->getCompleteSignal()->addOnce(this, [this] { _switch = nullptr; });
    tasks->getErrorSignal()->addOnce(this, &Self::onSwitchFailed);
    _switch = tasks;
    tasks->execute();
}

void ParallaxLobbyView::appendLoading(Ref<TaskSequence> tasks, Ref<ParallaxLobbyFloorView> target)
{
    if (_current)
        tasks->appendMethod({_current, &ParallaxLobbyFloorView::showLoading});
    for (Text url : target->floor()->pakUrls()) {
        LobbyRaraPaks::add(url);
        tasks->appendTask(make<RaraPakAvailabilityTask>(url, AvailabilityLevel::GPU));
    }
}

// Frees the packages that the next floor doesn't share. If the old floor has A, B and C and the
// next one B and D, then A and C go and B stays. Must run before enterFloor(), while _current is
// still the old floor.
void ParallaxLobbyView::leaveFloor(Ref<ParallaxLobbyFloorView> next)
{
    _current->dispose();
    auto stillNeeded = next->floor()->pakUrls();
    for (Text url : _current->floor()->pakUrls())
        if (!stillNeeded->contains(url))
            RaraPakLibrary::disposeLibraryMedia(url);
}

void ParallaxLobbyView::enterFloor(Ref<ParallaxLobbyFloorView> target)
{
    // Set first, because placeFloor() works on _current.
    _current = lastFloorView = target;
    GuiUtils::removeAllAndSet(_floorHolder, target->component());
    placeFloor();
    target->initView();
}

void ParallaxLobbyView::onSwitchFailed()
{
    // Cleared so that the player can try again. If loading failed, _current is still the old
    // floor, and only its sign has to go.
    _switch = nullptr;
    if (_current)
        _current->hideLoading();
}

// ---- As a page ----

void ParallaxLobbyView::layOut(Rectangle area, Rectangle screen)
{
    _area = area;
    _screen = screen;
    repositionFloorView();
}

void ParallaxLobbyView::placeFloor()
{
    // Moves the clip back by the holder's own offset: if the holder starts 120 units right of the
    // screen's edge, at scale 1, the clip gets x = -120.
    if (_floorHolder->stage())
        _current->component()->setX(StageHelper::virtualToLocal(_floorHolder, {0, 0}).x);
}

void ParallaxLobbyView::repositionFloorView()
{
    if (notifyAspect<"ParallaxLobbyView.repositionFloorView">(this) || !_current)
        return;
    placeFloor();
    _current->initScrollPane();
}

void ParallaxLobbyView::setVisible(bool visible)
{
    // The exchange stores the new value and returns the old one, so the signal is dispatched only
    // on a change.
    if (notifyAspect<"ParallaxLobbyView.setVisible">(this, visible) || std::exchange(_isVisible, visible) == visible)
        return;
    _visibilityChanged->dispatch(visible);
    if (!_current)
        return;
    if (visible && _current->view()->visible())
        _current->initView();
    else
        _current->dispose();
}

Ref<List<Ref<IdleAnimationPlayer>>> ParallaxLobbyView::getCurrentVisibleIdleAnimations()
{
    return make<List<Ref<IdleAnimationPlayer>>>();
}

void ParallaxLobbyView::destroy()
{
    if (notifyAspect<"ParallaxLobbyView.destroy">(this))
        return;
    GameSignals::instance->lobbyBecameVisible->remove(this, &ParallaxLobbyView::repositionFloorView);
    // Cancelled before the clips are released, so that no later step enters a floor of a destroyed
    // lobby.
    if (auto tasks = std::exchange(_switch, nullptr))
        tasks->cancel();
    // The current view can be a remembered one that isn't in _floorViews, so it is released
    // separately.
    if (_current)
        _current->releaseClip();
    for (auto floorView : _floorViews)
        floorView->releaseClip();
    _floorViews->clear();
    GuiUtils::removeAll(_floorHolder);
    // A newer view may have registered itself in its constructor, and must then stay.
    if (instance == this)
        instance = nullptr;
}
