/*
 * Loads a hidden object's package, shows the object at a place in the scenery and, if the player
 * touches it in time, claims it on the server and credits the coins. Control runs from
 * executeImpl() through onLoaded(), reveal() and onRevealed(), then to onTimeout() or onClicked().
 * After a click, the server's answer and the win animation may finish in either order, and the
 * later one calls win(). Failures and normal ends meet in end(), which cleans up and then reports
 * completion. A null _data means that the task is already disposed of.
 */
#include "ui/hiddenobjects/HiddenObjectsObjectOnScreenTask.h"

#include "com/kelvark/CoreUtils.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/DisplayObjectMover.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "data/promotion/RewardPayloads.h"
#include "data/slot/hiddenobjects/HiddenObjectsClaim.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "pm/CoinLedger.h"
#include "rpc/CallFailure.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "ui/hiddenobjects/HiddenObjectsManager.h"
#include "ui/minigame/AbstractMiniGameTask.h"
#include "ui/rooms/SharedRoomManager.h"

static constinit Log logger(HiddenObjectsObjectOnScreenTask::record);

class HiddenObjectsSounds : public MiniGameSounds {
    CLASS()
public:
    explicit HiddenObjectsSounds(Ref<RaraClip> view) : MiniGameSounds(view, "com.orvanta.minigame.hiddenObjects.") {}
};

// The object that the player has to touch. Its clip has a "button", markers, and "#Win" with a "winAmountLabel". Its
// client properties are "secondsOnScreen" and "isCenterHiddenObject".
class HiddenObjectsObject : public Object, public virtual Destroyable {
    CLASS()
public:
    HiddenObjectsObject(Ref<RaraClip> component, Ref<MiniGameSounds> sounds) : component(component), _sounds(sounds) {}

    void init()
    {
        auto touched = component->fishRaraClip("button");
        _button = SmartButton::fromClip(touched ? touched : component);
        _button->clicked()->add(clicked, &Signal<>::dispatch);
    }
    PROPERTY bool isCenterHiddenObject() const
    {
        return component->getClientProperty("isCenterHiddenObject", false).toBoolean();
    }
    PROPERTY double secondsOnScreen() const { return component->getClientProperty("secondsOnScreen", 5).toNumber(); }
    // Returns the position of the marker in the clip's parent, or the clip's origin if there is no such marker.
    Point getPointForMarker(Text name) const
    {
        auto marker = name.isNull() ? nullptr : component->fish(name);
        return GuiUtils::convertPoint(marker ? marker : component, component->parent());
    }
    void showWin(double amount)
    {
        _button->setResponsive(false);
        _sounds->play("Win");
        // The clip goes to "#Win" before the label is filled, because the label belongs to that
        // part of the clip.
        component->gotoAndStopIfExists("#Win");
        ContainerUtils::updateSmartTextFieldNumber(component, "winAmountLabel", amount);
        AbstractMiniGameTask::play(component, "#Win", {winCompleteSignal, &Signal<>::dispatch});
    }
    void destroy() override
    {
        if (_button)
            _button->destroy();
        GuiUtils::removeViewManager(component);
        component->removeFromParent();
    }

    const Ref<RaraClip> component;
    const Ref<Signal<>> clicked = make<Signal<>>();
    const Ref<Signal<>> winCompleteSignal = make<Signal<>>();

private:
    const Ref<MiniGameSounds> _sounds;
    Ref<SmartButton> _button;
};

// A package has one object with the plain name, which wins, or variants numbered from 0. Counting
// stops at the first gap or at 16: with "_0", "_1" and "_3" the count is 2, and "_3" is never
// chosen.
static Text chooseObjectOf(RaraPak& pak)
{
    constexpr int kMostObjects = 16;
    const Text name = "com.orvanta.minigame.HiddenObjectsObject";
    if (pak.containsLinkageItem(name))
        return name;
    int count = 0;
    while (count < kMostObjects && pak.containsLinkageItem(name + "_" + count))
        ++count;
    return name + "_" + CollectionUtils::randomIndex(count);
}

// Makes the place for an object that belongs in the middle of the screen. The clip is empty and
// gets its position in placeObject().
static Ref<HiddenObjectsContainer> createCenterContainer()
{
    auto container = make<HiddenObjectsContainer>(GuiUtils::empty());
    container->markerTypeToAdd = "marker_bottom";
    StageHelper::virtualStage()->addChild(container->component);
    return container;
}

HiddenObjectsObjectOnScreenTask::HiddenObjectsObjectOnScreenTask(
    Ref<HiddenObjectsMiniGameData> data, Ref<HiddenObjectsContainer> container)
    : _data(data), _container(container)
{
}

void HiddenObjectsObjectOnScreenTask::executeImpl(Ref<ExecutionContext>)
{
    if (isBlank(_data->pakUrl))
        return giveUp("it has no package");
    auto loading = make<RaraPakAvailabilityTask>(_data->pakUrl, AvailabilityLevel::GPU);
    // The listeners are added before execute(), so that even a result that comes at once is heard.
    loading->getCompleteSignal()->addOnce(this, &HiddenObjectsObjectOnScreenTask::onLoaded);
    loading->getErrorSignal()->addOnce(this, &HiddenObjectsObjectOnScreenTask::giveUp);
    loading->execute();
}

void HiddenObjectsObjectOnScreenTask::onLoaded()
{
    // An exception may leave only some of the fields set. giveUp() leads to dispose(), which copes
    // with those that are still null.
    try {
        reveal();
    } catch (const std::exception& error) {
        giveUp(Error::from(error).message());
    }
}

void HiddenObjectsObjectOnScreenTask::reveal()
{
    auto pak = RaraPakLibrary::getLibrary(_data->pakUrl);
    auto clip = pak->createRaraClipInstance(chooseObjectOf(*pak));
    GuiUtils::putViewManager(clip, Ref(this));
    _sounds = make<HiddenObjectsSounds>(clip);
    _object = make<HiddenObjectsObject>(clip, _sounds);
    _object->init();
    // Only the loaded clip tells whether it wants the middle of the screen, so the constructor's
    // container is replaced this late. _ownsContainer makes dispose() destroy the new one.
    if (_object->isCenterHiddenObject()) {
        _container = createCenterContainer();
        _ownsContainer = true;
    }
    placeObject();
    StageHelper::resize()->add(this, &HiddenObjectsObjectOnScreenTask::placeObject);
    _sounds->play("ObjectReveal");
    AbstractMiniGameTask::play(clip, "#Reveal", {this, &HiddenObjectsObjectOnScreenTask::onRevealed});
}

void HiddenObjectsObjectOnScreenTask::placeObject()
{
    auto clip = _object->component, place = _container->component;
    if (_ownsContainer)
        GuiUtils::setLocation(place, {StageHelper::virtualStageWidth() / 2., StageHelper::virtualStageHeight() / 2.});
    // On a resize the clip has to return to the container first, because markerPoint is in the
    // container's coordinates.
    place->addChild(clip);
    auto room = SharedRoomManager::instance ? SharedRoomManager::instance->getMainStageClip() : nullptr;
    // Gives the object the room's real scale, whatever the container's scale is. With the room at
    // 0.5 and the container at 0.25, the clip gets 2, and 2 * 0.25 is 0.5 again.
    double scale = room ? GuiUtils::getRealScaleX(room) / GuiUtils::getRealScaleX(place) : 1;
    clip->setScaleX(scale);
    clip->setScaleY(scale);
    // Measured after scaling, which can move the marker. The shift is relative, so the clip may
    // start anywhere: with x at 0, the marker at 30 and markerPoint at 100, x becomes 70.
    Point marker = _object->getPointForMarker(_container->markerTypeToAdd);
    clip->setX(clip->x() + _container->markerPoint.x - marker.x);
    clip->setY(clip->y() + _container->markerPoint.y - marker.y);
    DisplayObjectMover::moveToStage(clip);
}

void HiddenObjectsObjectOnScreenTask::onRevealed()
{
    // The time counts from the end of the reveal, and earlier touches have no effect. The default
    // of 5 seconds gives 5000 milliseconds.
    _hideTimeoutId = TimeoutHelper::invokeLater(
        {this, &HiddenObjectsObjectOnScreenTask::onTimeout}, _object->secondsOnScreen() * 1000);
    _object->clicked->addOnce(this, &HiddenObjectsObjectOnScreenTask::onClicked);
}

void HiddenObjectsObjectOnScreenTask::onTimeout()
{
    // A touch during "#Hide" must not claim an object whose time is over.
    _object->clicked->remove(this, &HiddenObjectsObjectOnScreenTask::onClicked);
    AbstractMiniGameTask::play(_object->component, "#Hide", {this, &HiddenObjectsObjectOnScreenTask::end});
}

void HiddenObjectsObjectOnScreenTask::onClicked()
{
    // Otherwise the timeout could hide the object and end the task during the win animation.
    TimeoutHelper::clearTimeoutById(_hideTimeoutId);
    auto claim = make<OrvixRPC>("hiddenObjectsFacade", "claimObjectMessage",
        make<HiddenObjectsObjectClaimRequest>(_data->sessionId),
        AnyFunction(this, &HiddenObjectsObjectOnScreenTask::onClaimed));
    alsoOnFailure(claim, {this, &HiddenObjectsObjectOnScreenTask::end})->call();
    // If the call fails at once, end() has already cleared _data and _object, which the next lines
    // use.
    if (!_data)
        return;
    _object->winCompleteSignal->addOnce(this, &HiddenObjectsObjectOnScreenTask::onWinAnimationComplete);
    _object->showWin(_data->onClickWinAmount);
}

void HiddenObjectsObjectOnScreenTask::onClaimed(Ref<HiddenObjectsObjectClaimResponse> response)
{
    // A null answer becomes an empty one, because onWinAnimationComplete() takes a null
    // _claimResponse to mean that the server hasn't answered yet.
    _claimResponse = response ? response : make<HiddenObjectsObjectClaimResponse>();
    if (!_isWinAnimationComplete)
        return logger.debug("Received response from server, but 'Win' animation yer completed, waiting...");
    logger.debug("Received response from server AND 'Win' animation completed -> game can be completed");
    win();
}

void HiddenObjectsObjectOnScreenTask::onWinAnimationComplete()
{
    _isWinAnimationComplete = true;
    if (!_claimResponse)
        return logger.debug("'Win' animation completed, but response yet arrived from server, waiting...");
    logger.debug("'Win' animation completed AND received response from server -> game can be completed");
    win();
}

void HiddenObjectsObjectOnScreenTask::win()
{
    // The credit is shown later because the coins fly first. end() has to come last, since it
    // clears _object, where they start.
    CoinLedger::credit(_data->onClickWinAmount, _claimResponse, CoinLedger::Show::Later);
    turn([this] { CoinsLauncherHelper::moveCoinsToTopBar(_object->component); });
    end();
}

void HiddenObjectsObjectOnScreenTask::giveUp(Text reason)
{
    logger.error("A hidden object can't be shown: {0}", reason);
    end();
}

void HiddenObjectsObjectOnScreenTask::end()
{
    // cancel() calls dispose() directly, so a cancelled task doesn't report completion from here.
    dispose();
    dispatchComplete();
}

void HiddenObjectsObjectOnScreenTask::dispose()
{
    // Taking _data first makes repeated calls harmless, for example a cancel() after the end.
    auto data = std::exchange(_data, nullptr);
    if (!data)
        return;
    // Comes before the fields are cleared, because callbacks such as placeObject() use them
    // without a check.
    endCallbacks(this);
    if (auto object = std::exchange(_object, nullptr))
        object->destroy();
    if (auto sounds = std::exchange(_sounds, nullptr))
        sounds->destroy();
    // The reference is dropped in both cases, but only a container that reveal() made is
    // destroyed. The others belong to the scenery.
    if (auto container = std::exchange(_container, nullptr); _ownsContainer)
        container->destroy();
    // Comes after the object's clip, which was made from this package, has been destroyed.
    if (data->pakUrl && RaraPakLibrary::containsLibrary(data->pakUrl))
        RaraPakLibrary::disposeLibraryMedia(data->pakUrl);
}

#include "ui/hiddenobjects/HiddenObjectsObjectOnScreenTask.classes.h"
