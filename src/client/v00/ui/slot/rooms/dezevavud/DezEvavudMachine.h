#pragma once

#include "v00/ui/slot/rooms/mechanic/JackpotSymbolsTask.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"

// A slot machine with gems, whose colour the server chooses before each spin. If a gem is on the centre line of the
// first reel, the next reel spins longer to raise the suspense.

// Changes the colour of a clip that has a label for each: "#Red" ... The clip may be null.
class DezEvavudColorManager : public Object {
    CLASS()
public:
    explicit DezEvavudColorManager(Ref<RaraClip> clip) : _clip(std::move(clip)) {}

    // Shows the clip in this colour. Does nothing if the clip has no label for the colour.
    void changeColor(Text color);

private:
    Ref<RaraClip> _clip;
    Text _color;
};

class DezEvavudRoom : public MechanicRoom {
    CLASS()
public:
    void initInColor(Text color);

    // Control the colours of the gems beside the reels, and of the light behind the symbols.
    Ref<DezEvavudColorManager> colorManager, backgroundColorManager;
};

class SlotRoomManagerDezEvavud : public MechanicRoomManager {
    CLASS()
public:
    SlotRoomManagerDezEvavud() : MechanicRoomManager(MachineSpec::named("DezEvavud")) {}

    // The colour of the last spin's gems; null before the first spin.
    PROPERTY Text lastGemColor() const { return _lastGemColor; }

protected:
    void initCrossGameStateSymbols() override;
    Ref<ReelSymbolDefinition> createSymbolDefinition(Ref<SymbolId> symbolId, Text linkage, bool isPlain) override;
    void initMachineRoom() override;
    void beforeDispatchingSpinRequest(
        Ref<SlotMachineSpinRequestMessage> message, bool freeSpins, bool newSpinSession) override;

private:
    void updateColors();
    Text getGemColor();
    void updateGemSymbol(Text color);

    // The colour of the gems before the first spin, chosen at random when the room opens.
    Text _firstGemColor;
    Text _lastGemColor;
};

class ReelsManagerDezEvavud : public MechanicSpecialStopsReelsManager {
    CLASS()
public:
    ReelsManagerDezEvavud() : MechanicSpecialStopsReelsManager(MachineSpec::named("DezEvavud")) {}

protected:
    Ref<Cells> highlightsAfter(int reelNumber) override;
    bool hasAnticipation() override { return isSpecialReel(0); }
    PROPERTY int lastAnticipationReel() override;
    void showOwnAnticipation() override;
};

class DezEvavudJackpotSymbolsWinTask : public JackpotSymbolsTask {
    CLASS()
public:
    DezEvavudJackpotSymbolsWinTask() : JackpotSymbolsTask("com.orvanta.dezevavud.sounds.wins.JackpotWinOnSymbols") {}

protected:
    Ref<List<Ref<SymbolLocation>>> findCells(Ref<SpinResult> result) override;
};

class RegularSpinHandlerDezEvavud : public MechanicSpinHandler {
    CLASS()
public:
    RegularSpinHandlerDezEvavud() : MechanicSpinHandler(MachineSpec::named("DezEvavud")) {}

protected:
    Ref<TaskSequence> createNonCancellableTasks() override;
    ExtraTaskSource extraTaskSource() override { return {this, &RegularSpinHandlerDezEvavud::getFrameAnimationTask}; }

private:
    Ref<ITask> getFrameAnimationTask();
};
