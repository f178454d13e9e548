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

// The screen that is shown while a room loads: its logo, which flies there from the lobby, what the server has to say
// of it, and how far it has come.
class RoomsLoaderMainStage : public Object, public virtual IUpdatableText {
    CLASS()
public:
    RoomsLoaderMainStage(Ref<Container> parent, Ref<Room> room) : _parent(std::move(parent)), _room(std::move(room)) {}

    // Takes the lobby away.
    void start();
    // When it has come in.
    Ref<Signal<>> getCompleteSignal() const { return _completeSignal; }

    // Per cent, which never go back. Counts up in that many seconds, after the count that runs.
    void advanceProgress(int progress, double durationSeconds = 2);
    void updateProgress(int progress);
    // For those who test.
    void updateText(Text text) override;

    void playOutro(Function<void()> completed);
    // Nobody is called back afterwards.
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
    // 0 or less when the art names none.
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
    // Which it holds.
    Text _symbolPakName;
    Ref<ITask> _symbolLoadTask;
    Ref<NumberTickupHelper> _progressCounter;
    int _currentProgress = -1, _nextProgress = -1;
    Ref<SoundDefinition> _ambientSound;
    // The intro or the outro.
    Ref<TaskSequence> _tasks;
    const Ref<Signal<>> _completeSignal = make<Signal<>>();
};
