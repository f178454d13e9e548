#pragma once

#include "v00/ui/table/TableView.h"

class RouletteRoomPm;
class RouletteRoomSignals;

// A part of the roulette table; it is given the clip of the whole stage.
class RouletteView : public TableView {
    CLASS()
public:
    virtual void processClip(Ref<RaraClip> mainClip) = 0;
    void process(Ref<RaraClip> clip) final { processClip(clip); }

    // Calls it now, and whenever the player's bets, or the right to place them, may have changed.
    static void followBets(Function<void()> listener);

protected:
    static Ref<RouletteRoomPm> model();
    static Ref<RouletteRoomSignals> signals();
};
