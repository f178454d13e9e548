#pragma once

#include "common/gui/Destroyable.h"

class AceTournamentData;
class AceTournamentDefinition;
class AceTournamentFlyingObjectDefinition;
class AceTournamentFlyingObjectsView;
class AceTournamentStatus;
class Container;
class RaraClip;
class SmartButton;
class TaskSequence;

// One thing that crosses the room, and is caught by a touch. Its clip is "com.orvanta.acetournament.flyingobjects." and
// its asset name, with a "button", a "scoreLabel" and the label "#Collect".
class FlyingObjectView : public Object, public virtual Destroyable {
    CLASS()
public:
    // The directions are "LeftToRight", "RightToLeft", "BottomToTop" and "TopToBottom". One without a definition or art
    // is done as soon as it is launched.
    FlyingObjectView(Ref<AceTournamentFlyingObjectsView> owner, Ref<AceTournamentFlyingObjectDefinition> definition,
        Text directionName, Ref<Container> container);

    void launch();
    void destroy() override;

private:
    void fly();
    void onCaught();
    void onGone();
    void finish();

    const Ref<AceTournamentFlyingObjectsView> _owner;
    const Ref<AceTournamentFlyingObjectDefinition> _definition;
    const Text _directionName;
    const Ref<Container> _container;
    Ref<RaraClip> _clip;
    Ref<SmartButton> _button;
};

// Releases the flying objects that the server names, one after the other, and keeps the score of those that are caught.
class AceTournamentFlyingObjectsView : public Object, public virtual Destroyable {
    CLASS()
public:
    void init();
    void initNewTournament();
    void updateView();
    void clearView() { _flyingObjectsScore = 0; }
    void destroy() override { removeAll(); }

    void claimFlyingObject(Ref<AceTournamentFlyingObjectDefinition> flyingObject);
    void removeFlyingObjectView(Ref<FlyingObjectView> flyingObjectView);
    // With those of which the server hasn't heard yet.
    PROPERTY double flyingObjectsScore() const { return _flyingObjectsScore; }

    // Null outside a room.
    PROPERTY Ref<AceTournamentData> tournamentData() const;
    PROPERTY Ref<AceTournamentDefinition> definition() const;

private:
    void release(Ref<List<Text>> names);
    void removeAll();

    Ref<AceTournamentStatus> tournamentStatus;
    Ref<List<Text>> launchingDirectionNames;
    double delayBetweenObjectsInMS = 0;
    double _flyingObjectsScore = 0;
    // Also those that wait for their launch.
    const Ref<List<Ref<FlyingObjectView>>> flyingObjectViews = make<List<Ref<FlyingObjectView>>>();
    const Ref<List<Ref<TaskSequence>>> _releases = make<List<Ref<TaskSequence>>>();
};
