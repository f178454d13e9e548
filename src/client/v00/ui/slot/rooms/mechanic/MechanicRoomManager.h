#pragma once

#include "v00/ui/slot/SlotRoomManagerBase.h"
#include "v00/ui/slot/rooms/mechanic/MechanicPart.h"

class MechanicRoom;
class ReelSymbolDefinition;

// Loads a classic machine, and builds it from its row: stage, sounds, symbols and its MechanicRoom.
class MechanicRoomManager : public SlotRoomManagerBase {
    CLASS()
public:
    explicit MechanicRoomManager(const MechanicSpec& spec) : machine(spec, MechanicSpec::Part::RoomManager, *this) {}

    PROPERTY Ref<WebSlotControlPanelType> webSlotControlPanelType() override;

    INJECT Ref<IRegularSpinHandler> pRegularSpinHandler;
    bool sharesArt() { return machine->sharesArt; }

    INJECT_OPTIONAL Ref<IFreeSpinsHandler> pFreeSpinsHandler;

protected:
    // ---- Loading ----
    void initSymbols() override;
    Ref<RemoteAssets> getRoomPakUrls() override;
    Ref<RemoteAssets> getRoomPostLoadPakUrls() override;
    virtual void addOwnLazyAssets(Ref<RemoteAssets>) {}
    virtual void onLazySoundsLoaded();

    // ---- Building ----
    void initAssetRoles() override;
    void initializeRoom() override;
    virtual void initStage();
    virtual void initSounds();
    virtual void initCrossGameStateSymbols();
    // Null leaves the symbol without art.
    virtual Ref<ReelSymbolDefinition> createSymbolDefinition(Ref<SymbolId> symbolId, Text linkage, bool isPlain);
    virtual void initOther();
    virtual Ref<MechanicRoom> createMachineRoom();
    virtual void initMachineRoom();
    Ref<List<Ref<SymbolId>>> getSymbolsExcludedFromReels() override;

    // ---- Playing ----
    PROPERTY Ref<IRegularSpinHandler> regularSpinHandler() override;
    PROPERTY Ref<IFreeSpinsHandler> freeSpinsHandler() override;
    // Of the task that shows the win of a free spin.
    virtual Ref<Class> showcaseClass();
    Ref<IContestSlotRoomHelper> createContestSlotRoomHelper() override;
    void destroyRoom() override;

    UNSEEN MechanicPart machine;
    // From initializeRoom() on.
    Ref<MechanicRoom> machineRoom;
};
