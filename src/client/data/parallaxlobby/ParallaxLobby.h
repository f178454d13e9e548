#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class LobbyType;

// A floor of the lobby. Each of its layers has its own package.
class ParallaxLobbyFloor : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED_AS("floorName") Ref<LobbyType> lobbyType;
    RECEIVED Text pakUrl;

    // Returns the packages of the floor's layers, without empty ones.
    PROPERTY Ref<List<Text>> pakUrls() const;
    Text getPakUrlByIndex(int index) const { return pakUrls()[index]; }

private:
    RECEIVED Text pakUrl1, pakUrl2, pakUrl3, pakUrl4, pakUrl5, pakUrl6, pakUrl7, pakUrl8, pakUrl9;
};

// A lobby with several layers that scroll at different speeds.
class ParallaxLobby : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text name;
    RECEIVED Ref<List<Ref<ParallaxLobbyFloor>>> floors;

    Ref<List<Ref<ParallaxLobbyFloor>>> getFloors(Ref<LobbyType> lobbyType) const;
    // Returns the first floor of this type, or null if there is none.
    Ref<ParallaxLobbyFloor> getFirstFloor(Ref<LobbyType> lobbyType) const;
};
