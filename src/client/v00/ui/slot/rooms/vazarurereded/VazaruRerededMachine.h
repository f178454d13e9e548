#pragma once

// A slot machine on which each symbol has a twin, whose name ends in "_T". Every visible twin doubles a win of the
// scatters.

#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"

class SymbolBitmapRepository;

// Draws a symbol's twin like the symbol itself, with the clip "DoubleIndicator" on it. Twins double a win.
class ReelSymbolDefinitionVazaruRereded : public ReelSymbolDefinition {
    CLASS()
public:
    ReelSymbolDefinitionVazaruRereded(Ref<SymbolId> symbolId, Text fqdn, bool isTwin = false);

    const bool isTwin;

protected:
    Ref<RaraClip> createClipImpl() override;
};

// Animates the twins, which are symbols that double a win, while one win is displayed.
class VazaruRerededDoubleIndicatorHelper : public Object {
    CLASS()
public:
    explicit VazaruRerededDoubleIndicatorHelper(Ref<SpinResult> spinResult) : _spinResult(std::move(spinResult)) {}
    // Returns a task that animates all twins. It's empty unless the scatters pay.
    Ref<ITask> getDoubleAnimationOnScatterWinTask();

private:
    Ref<SpinResult> _spinResult;
};

class SlotRoomManagerVazaruRereded : public MechanicRoomManager {
    CLASS()
public:
    SlotRoomManagerVazaruRereded() : MechanicRoomManager(MachineSpec::named("VazaruRereded")) {}

    // Adds a symbol and its twin, which has the same picture and doubles a win.
    void addSymbolToRepository(Ref<SymbolBitmapRepository> repository, Ref<SymbolId> symbolId, Text linkage);

protected:
    Ref<ReelSymbolDefinition> createSymbolDefinition(Ref<SymbolId> symbolId, Text linkage, bool isPlain) override;
};

// Shows the results of spins. Wins are displayed on darkened reels, without frames around the symbols.
class RegularSpinHandlerVazaruRereded : public MechanicSpinHandler {
    CLASS()
public:
    RegularSpinHandlerVazaruRereded() : MechanicSpinHandler(MachineSpec::named("VazaruRereded")) {}

protected:
    Ref<TaskSequence> createWinTaskSequence() override;
    ExtraTaskSource extraTaskSource() override;
    Ref<ITask> createShowcase(ExtraTaskSource extraTask) override;
    Ref<IPayoutShoggleAnimationFactoryTask> createPayoutFactory() override;

private:
    // Animates the twins in the sequence that displays a win. Set only while the sequence is being built.
    Ref<VazaruRerededDoubleIndicatorHelper> _helper;
};
