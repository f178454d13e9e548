/*
 * Replaces the shared logo, its package name and its type together.
 */
#include "ui/lobby/roomloader/RoomLoaderHoveringComponent.h"

void RoomLoaderHoveringComponent::setHoveringRoomSymbol(Ref<RaraClip> symbol, Text pakName, Ref<RoomSymbolType> type)
{
    _symbol = symbol;
    _pakName = pakName;
    _type = type;
}
