/*
 * Holds the fleets from the first login response and searches them by id, by program name or for a
 * ship. Updates go into the same list, so later searches find them.
 */
#include "pm/BonusFleetPm.h"

#include "GameSignals.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/bonusFleet/BonusFleet.h"
#include "pm/KeyedCollection.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "ui/bonusFleet/BonusFleetView.h"

void BonusFleetPm::init()
{
    instance = this;
    // Listens just once, so a later login doesn't overwrite fleets that have been updated since.
    GameSignals::instance->applicationLoginResponseArrived->addOnce(this, &BonusFleetPm::onApplicationLoginResponse);
    ViewInitRequestCommand::register_("BonusFleetView", &BonusFleetView::initByStartClipProgramName);
}

void BonusFleetPm::onApplicationLoginResponse(Ref<Object> response)
{
    _fleets = as<ApplicationLoginResponse>(response)->bonusFleets;
}

Ref<BonusFleet> BonusFleetPm::getBonusFleet(Text id) const { return firstWith(_fleets, &BonusFleet::id, id); }

Ref<BonusFleet> BonusFleetPm::getBonusFleetByProgramName(Text programName) const
{
    return firstWith(_fleets, &BonusFleet::programName, programName);
}

Ref<BonusShip> BonusFleetPm::getBonusShip(Text shipId) const
{
    for (auto& fleet : presentIn(_fleets))
        if (auto ship = fleet->getShip(shipId))
            return ship;
    return nullptr;
}

void BonusFleetPm::updateFleet(Ref<BonusFleet> fleet)
{
    replaceOrAppend(_fleets, fleet, &BonusFleet::id);
    // Dispatched after the list has changed, so that listeners who look up the fleet get the new
    // one.
    _updated->dispatch(fleet);
}

void BonusFleetPm::updateShip(Ref<BonusShip> bonusShip)
{
    // A ship whose fleetId matches no listed fleet changes nothing.
    for (auto& fleet : presentIn(_fleets))
        if (fleet->id == bonusShip->fleetId)
            fleet->update(bonusShip);
}
