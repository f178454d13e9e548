/*
 * Tells whether the offer of higher bets still runs and which of its bets the energy covers.
 */
#include "data/buddy/BuddyOffers.h"

#include "GameClock.h"

bool BetBlast::isActive() const { return definition && GameClock::instance->nowTime() < endTime; }

Ref<List<double>> BetBlast::getBetsForBalance(double energy) const
{
    // With 100 energy and 5 minimum spins, 20 is offered but 25 isn't.
    auto offered = make<List<double>>();
    if (definition && definition->bets)
        for (double bet : definition->bets)
            if (bet * definition->minimumSpins <= energy)
                offered->push(bet);
    return offered;
}
