/*
 * Lets objects fly across the room and credits those that the player catches. updateView takes the
 * announced names from the tournament data, and release makes one FlyingObjectView per name,
 * launched by a task sequence with pauses. An object that is caught, leaves the room or lacks a
 * button asks its owner to remove and destroy it. A catch goes through claimFlyingObject, which
 * queues it for the server and raises the local score. When the tournament ends, whatever is still
 * flying or waiting is removed.
 */
#include "v00/ui/slot/acetournament/AceTournamentFlyingObjectsView.h"

#include "common/geom/Dimension.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/DestroyUtils.h"
#include "data/acetournament/AceTournamentLogin.h"
#include "platform/clock/Clock.h"
#include "platform/tween/Tween.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/acetournament/AceTournamentSounds.h"
#include "v00/ui/slot/acetournament/AceTournamentViewManager.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"

static Ref<SlotRoomAceTournamentPm> model() { return SlotRoomAceTournamentPm::instance; }

// ---- One flying object ----

FlyingObjectView::FlyingObjectView(Ref<AceTournamentFlyingObjectsView> owner,
    Ref<AceTournamentFlyingObjectDefinition> definition, Text directionName, Ref<Container> container)
    : _owner(owner), _definition(definition), _directionName(directionName), _container(container)
{
}

void FlyingObjectView::launch()
{
    if (_definition)
        _clip = GuiUtils::createClipIfExists("com.orvanta.acetournament.flyingobjects." + _definition->assetName);
    _button = _clip ? _clip->fishSmartButton("button") : nullptr;
    // Beyond this point a button implies a clip, and a clip implies a definition, which is why the
    // later handlers use them unchecked.
    if (!_button)
        return finish();
    _clip->setName("flyingObject");
    // Reacts to the start of the touch, because the object has usually moved away when the finger is lifted.
    _button->mouseDown()->addOnce(this, &FlyingObjectView::onCaught);
    _container->addChild(_clip);
    fly();
}

void FlyingObjectView::fly()
{
    auto room = RoomLayoutManager::instance->roomContainerSize();
    // In a room of 2000 by 1000, scale is 1 and margin is 150, so an object going from left to
    // right starts at x = -150 and ends at 2150. The margin places both ends outside the room.
    double scale = std::min(room->width, room->height) / 1000, margin = 150 * scale;
    bool isUpright = _directionName == "BottomToTop" || _directionName == "TopToBottom";
    double length = isUpright ? room->height : room->width, breadth = isUpright ? room->width : room->height;
    double from = -margin, to = length + margin;
    // A direction name that matches none of the four leaves the ends as they are, so the object
    // flies from left to right.
    if (_directionName == "RightToLeft" || _directionName == "BottomToTop")
        std::swap(from, to);
    // Draws a new position at each call, from 15% to 70% of the breadth for a random number from 0
    // to 1.
    auto lane = [&] { return breadth * (0.15 + 0.55 * Clock::the().random()); };

    _clip->setScaleX(scale);
    _clip->setScaleY(scale);
    GuiUtils::setLocation(_clip, isUpright ? Point{lane(), from} : Point{from, lane()});
    double seconds = _clip->getClientProperty("flightSeconds", 6).toNumber();
    Tween::to(_clip, seconds, {{isUpright ? "y" : "x", to}, {isUpright ? "x" : "y", lane(), {lane(), lane()}}},
        {Easing::linear})
        ->completed->add(this, &FlyingObjectView::onGone);
}

void FlyingObjectView::onCaught()
{
    // The flight has to stop first, or the object would move on during its collect animation.
    Playing::killTweensOf(_clip);
    _clip->setTouchable(false);
    AceTournamentSounds::instance()->FlyingObjectCollect->play();
    ContainerUtils::updateSmartTextFieldWithSingleParam(_clip, "scoreLabel", _definition->score);
    ClipUtils::gotoAndPlay(_clip, "#Collect", {this, &FlyingObjectView::finish});
    _owner->claimFlyingObject(_definition);
}

void FlyingObjectView::onGone()
{
    AceTournamentSounds::instance()->FlyingObjectOver->play();
    finish();
}

void FlyingObjectView::finish() { _owner->removeFlyingObjectView(this); }

void FlyingObjectView::destroy()
{
    _button = DestroyUtils::destroy(_button);
    // Emptying the field first makes a repeated call skip this block.
    if (auto clip = std::exchange(_clip, nullptr)) {
        Playing::killTweensOf(clip);
        clip->removeFromParent();
    }
}

// ---- All of them ----

Ref<AceTournamentData> AceTournamentFlyingObjectsView::tournamentData() const
{
    return model() ? model()->tournamentData() : nullptr;
}

Ref<AceTournamentDefinition> AceTournamentFlyingObjectsView::definition() const
{
    return model() ? model()->tournamentDefinition() : nullptr;
}

void AceTournamentFlyingObjectsView::init()
{
    auto settings = AceTournamentViewManager::readSettings();
    launchingDirectionNames = make<List<Text>>();
    if (auto names = settings->valueOf("launchingDirectionNames").as<ListBase>())
        launchingDirectionNames = CollectionUtils::toStringVector(names);
    delayBetweenObjectsInMS = settings->valueOf("delayBetweenObjectsInMS").toNumber();
}

void AceTournamentFlyingObjectsView::initNewTournament()
{
    auto player = tournamentData()->getAppUser();
    _flyingObjectsScore = player ? player->flyingObjectsScore : 0;
}

void AceTournamentFlyingObjectsView::updateView()
{
    auto data = tournamentData();
    auto before = std::exchange(tournamentStatus, data->tournamentStatus());
    if (data->watchMode)
        return;
    // Holds just on the update in which the status changes, so later updates with the same status
    // don't request the final collection again.
    if (tournamentStatus->isEndedOrClosed() && tournamentStatus != before) {
        removeAll();
        return model()->collectFlyingObjectsAndGetTournamentData();
    }
    if (tournamentStatus != AceTournamentStatus::Playing)
        return;
    auto names = data->newFlyingObjects;
    // Without this, a second update with the same data would release the same objects again.
    data->clearFlyingObjects();
    if (names && !names->isEmpty())
        release(names);
}

void AceTournamentFlyingObjectsView::release(Ref<List<Text>> names)
{
    auto steps = make<TaskSequence>();
    for (auto name : names) {
        auto flyingObject = make<FlyingObjectView>(this, definition()->getFlyingObjectByProgramName(name),
            CollectionUtils::randomValue(launchingDirectionNames).to<Text>(),
            SlotRoomManager::instance->roomContainer());
        flyingObjectViews->push(flyingObject);
        steps->appendMethod({flyingObject, &FlyingObjectView::launch});
        // With three names and a delay of 500, the launches come at about 0, 500 and 1000 ms, and
        // the sequence completes at 1500 ms.
        steps->appendDelay(toInt32(delayBetweenObjectsInMS));
    }
    // Listed before it is executed, so that the removal on completion finds it even if the
    // sequence ends at once.
    _releases->push(steps);
    steps->getCompleteSignal()->addOnce(this, [this, steps] { _releases->remove(steps); });
    steps->execute();
}

void AceTournamentFlyingObjectsView::claimFlyingObject(Ref<AceTournamentFlyingObjectDefinition> flyingObject)
{
    model()->pendingServerFlyingObjects()->push(flyingObject);
    _flyingObjectsScore += flyingObject->score;
    // Dispatched last, so that listeners already see the queued object and the new score.
    model()->newDataArrived()->dispatch();
}

void AceTournamentFlyingObjectsView::removeFlyingObjectView(Ref<FlyingObjectView> flyingObjectView)
{
    flyingObjectViews->remove(flyingObjectView);
    flyingObjectView->destroy();
}

void AceTournamentFlyingObjectsView::removeAll()
{
    // The sequences go first, because one that is still running could launch a view that has just
    // been destroyed.
    while (!_releases->isEmpty())
        _releases->pop()->cancel();
    while (!flyingObjectViews->isEmpty())
        flyingObjectViews->pop()->destroy();
}
