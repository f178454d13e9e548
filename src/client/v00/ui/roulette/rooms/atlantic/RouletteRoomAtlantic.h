#pragma once

#include "v00/ui/roulette/RouletteRoomContextBase.h"
#include "v00/ui/roulette/RouletteRoomManagerBase.h"

// The roulette room "Atlantic", whose wheel has a zero and a double zero.

class RouletteRoomContextAtlantic : public RouletteRoomContextBase {
    CLASS()
protected:
    void createContextBeans() override;
};

class RouletteRoomManagerAtlantic : public RouletteRoomManagerBase {
    CLASS()
public:
    Ref<RemoteAssets> getRoomPakUrls() override;
    Ref<List<Ref<DemoHook>>> getDemoHooks() override;

protected:
    void initializeRoom() override;
};
