#pragma once

#include "v00/ui/table/TableView.h"

class RouletteRoomPm;
class RouletteRoomSignals;

// The base class for the parts of the roulette table. Each part receives the clip of the whole main stage, and finds
// its own clips in it.
class RouletteView : public TableView {
    CLASS()
public:
    virtual void processClip(Ref<RaraClip> mainClip) = 0;
    void process(Ref<RaraClip> clip) final { processClip(clip); }

    // Calls the listener now, and again whenever the player's bets or the permission to bet may have changed.
    static void followBets(Function<void()> listener);

protected:
    static Ref<RouletteRoomPm> model();
    static Ref<RouletteRoomSignals> signals();
};
