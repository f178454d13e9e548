#pragma once

#include "v00/ui/slot/SlotRoomContextBase.h"
#include "v00/ui/slot/SlotRoomManagerBase.h"
#include "v00/ui/slot/rooms/shared/FreeSpinsMachine.h"

class SlotMachineSpinRequestMessage;
class SymbolBitmapRepository;

// The objects of a machine's room: those that all have, and its five.
class MachineRoomContext : public SlotRoomContextBase {
    CLASS()
public:
    UNLISTED explicit MachineRoomContext(const FreeSpinsMachine& machine) : machine(&machine) {}

protected:
    void createContextBeans() override;

    const FreeSpinsMachine* const machine;
};

// Loads and builds a machine by its row.
class MachineRoomManager : public SlotRoomManagerBase {
    CLASS()
public:
    UNLISTED explicit MachineRoomManager(const FreeSpinsMachine& machine) : machine(&machine) {}

    bool sharesArt() const { return machine->sharesArt; }
    Ref<RemoteAssets> getRoomPakUrls() override;
    bool hasGenericWin() override;
    Ref<WebSlotControlPanelType> webSlotControlPanelType() override;

    INJECT Ref<IRegularSpinHandler> pRegularSpinHandler;
    // The scripts of some machines know it by the second name.
    INJECT Ref<IFreeSpinsHandler> pFreeSpinsHandler, pFreeSpinHandler;

protected:
    Ref<IRegularSpinHandler> regularSpinHandler() override;
    Ref<IFreeSpinsHandler> freeSpinsHandler() override;
    void initSymbols() override;
    Ref<RemoteAssets> getRoomPostLoadPakUrls() override;
    void initAssetRoles() override;
    void initializeRoom() override;
    Ref<IContestSlotRoomHelper> createContestSlotRoomHelper() override;
    void destroyRoom() override;

    // ---- For a machine that has more than its row tells ----
    virtual void registerOwnSymbols() {}
    // Before those of the row.
    virtual void putOwnDefinitions(Ref<SymbolBitmapRepository>) {}
    virtual void beforeDispatchingSpinRequest(Ref<SlotMachineSpinRequestMessage>, bool, bool) {}

    void putDefinition(Text symbolName, Text linkageName, bool isVisuallyPlain = false);

    const FreeSpinsMachine* const machine;
    const MachineHooks hook{"SlotRoomManager", *machine};

private:
    void initStage();
    void initSounds();
    void initCrossGameStateSymbols();
    void initOther();
    void onLazySoundsLoaded();
};
