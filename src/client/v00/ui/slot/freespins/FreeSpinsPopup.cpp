/*
 * Loads the pictures of the room's popups package onto the GPU and removes them again; both steps
 * look the package up anew through findPopupsRaraPak() and do nothing if it returns null.
 */
#include "v00/ui/slot/freespins/FreeSpinsPopup.h"

#include "common/gui/GuiUtils.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/SlotRoomManager.h"

void FreeSpinsPopup::cancel()
{
    BaseMessagePopup::cancel();
    GuiUtils::removeFromParent(popup);
}

Ref<RaraPak> FreeSpinsPopup::findPopupsRaraPak()
{
    auto room = SlotRoomManager::instance;
    return room ? RaraPakLibrary::getLibrary(room->getBasePakPath() + "popups.starpak") : nullptr;
}

void FreeSpinsPopup::uploadTpGpu()
{
    if (auto pak = findPopupsRaraPak())
        pak->synchedUploadToGPU(true);
}

void FreeSpinsPopup::disposeFromGpu()
{
    if (auto pak = findPopupsRaraPak())
        pak->disposeAllTexturesFromGPU();
}
