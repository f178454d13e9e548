/*
 * Gives the parts of the table access to the current room's model and its signals, and lets them
 * follow all that affects betting with one listener.
 */
#include "v00/ui/roulette/controls/RouletteView.h"

#include "v00/ui/roulette/pm/RouletteRoomPm.h"

Ref<RouletteRoomPm> RouletteView::model() { return RouletteRoomPm::instance; }
Ref<RouletteRoomSignals> RouletteView::signals() { return model()->signals; }

void RouletteView::followBets(Function<void()> listener)
{
    // The signals carry different arguments, so the listener is converted once and shared by them.
    auto callable = listener.toCallable();
    for (Ref<SignalBase> signal : std::initializer_list<Ref<SignalBase>>{signals()->totalBetChanged(),
             signals()->gameDataArrived(), signals()->gameStatusChanged(), signals()->noMoreBetsPlease(),
             signals()->betLevelChanged(), signals()->playerKickedOut()})
        signal->add(callable);
    listener();
}
