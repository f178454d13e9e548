#pragma once

// The voyage: each symbol has a twin, named as it with "_T", and every twin in view doubles a win of the scatters.

#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"

class SymbolBitmapRepository;

// A twin wears the sign "DoubleIndicator" on the art of its symbol.
class ReelSymbolDefinitionVazaruRereded : public ReelSymbolDefinition {
    CLASS()
public:
    ReelSymbolDefinitionVazaruRereded(Ref<SymbolId> symbolId, Text fqdn, bool isTwin = false);

    const bool isTwin;

protected:
    Ref<RaraClip> createClipImpl() override;
};

// For the show of one win.
class VazaruRerededDoubleIndicatorHelper : public Object {
    CLASS()
public:
    explicit VazaruRerededDoubleIndicatorHelper(Ref<SpinResult> spinResult) : _spinResult(std::move(spinResult)) {}
    // The signs of all twins flare up; nothing unless the scatters pay.
    Ref<ITask> getDoubleAnimationOnScatterWinTask();

private:
    Ref<SpinResult> _spinResult;
};

class SlotRoomManagerVazaruRereded : public MechanicRoomManager {
    CLASS()
public:
    SlotRoomManagerVazaruRereded() : MechanicRoomManager(MachineSpec::named("VazaruRereded")) {}

    // With its twin.
    void addSymbolToRepository(Ref<SymbolBitmapRepository> repository, Ref<SymbolId> symbolId, Text linkage);

protected:
    Ref<ReelSymbolDefinition> createSymbolDefinition(Ref<SymbolId> symbolId, Text linkage, bool isPlain) override;
};

// Its wins are shown on darkened reels, without frames.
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
    // While a sequence is built; then its tasks hold it.
    Ref<VazaruRerededDoubleIndicatorHelper> _helper;
};
