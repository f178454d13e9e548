#pragma once

#include "common/gui/IUpdatableText.h"

class Container;
class ITask;
class NumberTickupHelper;
class RaraClip;
class Room;
class RoomSymbolType;
class SoundDefinition;
class TaskSequence;
class TextField;

// The screen that is shown while a room loads. It shows the room's logo, which flies there from the lobby, texts about
// the room that the server has sent, and the progress.
class RoomsLoaderMainStage : public Object, public virtual IUpdatableText {
    CLASS()
public:
    RoomsLoaderMainStage(Ref<Container> parent, Ref<Room> room) : _parent(std::move(parent)), _room(std::move(room)) {}

    // Shows the screen and removes the lobby.
    void start();
    // Dispatched when the opening animation has ended.
    Ref<Signal<>> getCompleteSignal() const { return _completeSignal; }

    // Counts up to this percentage within durationSeconds. If a count is still running, the new one follows it. The
    // progress never goes back.
    void advanceProgress(int progress, double durationSeconds = 2);
    void updateProgress(int progress);
    // Shows a text for testers.
    void updateText(Text text) override;

    void playOutro(Function<void()> completed);
    // Removes the screen. No callbacks are called afterwards.
    void dispose();

private:
    void install();
    void layout();
    void configure();
    void tintBackground();
    void playIntroSound();
    void run(Ref<TaskSequence> tasks);

    // ---- The logo ----
    void configureSymbol();
    void createCarrier(Ref<RoomSymbolType> type, Text pakName);
    void takeOverSymbol();
    void loadSymbol();
    // Returns the scale of the logo when it has arrived on this screen, or 0 or less if the art doesn't name one.
    double scaleOnTarget() const;
    void appendFlight(Ref<TaskSequence> tasks);
    void moveCarrierIntoTarget();

    // ---- Texts ----
    void configureTournament();
    void configureArea(Text key, Text holderName, Text markerName);
    Ref<TextField> createLine(Ref<MapBase> line);

    void onCounted();
    void onCountCompleted();

    const Ref<Container> _parent;
    const Ref<Room> _room;
    Ref<RaraClip> _mainClip, _progressBar;
    Ref<MapBase> _configuration;
    Ref<RaraClip> _symbolTarget, _symbolCarrier;
    bool _symbolFlies = false;
    // The package of the logo, which this screen keeps loaded.
    Text _symbolPakName;
    Ref<ITask> _symbolLoadTask;
    Ref<NumberTickupHelper> _progressCounter;
    int _currentProgress = -1, _nextProgress = -1;
    Ref<SoundDefinition> _ambientSound;
    // The steps of the opening or closing animation.
    Ref<TaskSequence> _tasks;
    const Ref<Signal<>> _completeSignal = make<Signal<>>();
};
