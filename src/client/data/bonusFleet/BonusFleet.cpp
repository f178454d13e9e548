/*
 * Formats the charging time of ships, tells when their prizes are due by the game clock, and keeps
 * a fleet's list of ships current. Updates find the old entry by the ship's id.
 */
#include "data/bonusFleet/BonusFleet.h"

#include "GameClock.h"
#include "common/utils/ListSearch.h"

Text BonusShipLevel::chargeDurationDisplay() const
{
    auto counted = [](int count, const char* unit) { return Text::of(count) + unit + (count == 1 ? "" : "s"); };
    // Integer division drops the remainder: 5,400,000 ms are 90 minutes, shown as "1hour".
    int minutes = chargeDuration / 60'000;
    if (minutes >= 24 * 60)
        return counted(minutes / (24 * 60), "day");
    return minutes >= 60 ? counted(minutes / 60, "hour") : counted(minutes, "minute");
}

bool BonusShip::canClaimNow() const { return GameClock::instance->nowTime() >= earliestTimeToClaim; }

Ref<BonusShip> BonusFleet::getShip(Text shipId) const
{
    return firstIn(ships, [&](const BonusShip& ship) { return ship.id == shipId; });
}

void BonusFleet::update(Ref<BonusShip> ship)
{
    if (!ships)
        ships = make<List<Ref<BonusShip>>>();
    if (auto known = getShip(ship->id))
        (*ships)[ships->indexOf(known)] = ship;
    else
        ships->push(ship);
}
