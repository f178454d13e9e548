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

// An object that flies across the room, and that the player can catch by touching it. The name of its clip consists of
// "com.orvanta.acetournament.flyingobjects." and the object's asset name. The clip has a "button", a "scoreLabel" and
// the label "#Collect".
class FlyingObjectView : public Object, public virtual Destroyable {
    CLASS()
public:
    // Creates an object that flies in the direction "LeftToRight", "RightToLeft", "BottomToTop" or "TopToBottom".
    // Without a definition or a clip, it disappears as soon as it is launched.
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

// Launches the flying objects that the server announces, one after the other, and adds up the score of those that the
// player catches.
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
    // The player's score for caught objects, including those that haven't been reported to the server yet.
    PROPERTY double flyingObjectsScore() const { return _flyingObjectsScore; }

    // The data and the definition of the room's tournament. Both are null while no slot room is open.
    PROPERTY Ref<AceTournamentData> tournamentData() const;
    PROPERTY Ref<AceTournamentDefinition> definition() const;

private:
    void release(Ref<List<Text>> names);
    void removeAll();

    Ref<AceTournamentStatus> tournamentStatus;
    Ref<List<Text>> launchingDirectionNames;
    double delayBetweenObjectsInMS = 0;
    double _flyingObjectsScore = 0;
    // All flying objects, including those that haven't been launched yet.
    const Ref<List<Ref<FlyingObjectView>>> flyingObjectViews = make<List<Ref<FlyingObjectView>>>();
    const Ref<List<Ref<TaskSequence>>> _releases = make<List<Ref<TaskSequence>>>();
};
