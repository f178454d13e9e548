#pragma once

#include "runtime/Runtime.h"

class RaraClip;
class RoomSymbolType;

// The logo that the player has touched in the lobby, on its way to the room loader. Code that shows logos must set it
// here before it requests the room.
class RoomLoaderHoveringComponent : public Object {
    CLASS()
public:
    static void setHoveringRoomSymbol(Ref<RaraClip> symbol, Text pakName, Ref<RoomSymbolType> type)
    {
        _symbol = symbol;
        _pakName = pakName;
        _type = type;
    }
    static void setHoveringRoomSymbolType(Ref<RoomSymbolType> type) { _type = std::move(type); }
    static void clearHoveringRoomSymbol() { setHoveringRoomSymbol(nullptr, nullptr, nullptr); }

    PROPERTY static Ref<RaraClip> hoveringRoomSymbolComponent() { return _symbol; }
    PROPERTY static Text roomSymbolPakName() { return _pakName; }
    PROPERTY static Ref<RoomSymbolType> roomSymbolType() { return _type; }

private:
    static inline Ref<RaraClip> _symbol;
    static inline Text _pakName;
    static inline Ref<RoomSymbolType> _type;
};
