#include "pm/BonusFleetPm.h"

#include "GameSignals.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/bonusFleet/BonusFleet.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/RaraClip.h"
#include "ui/bonusFleet/BonusFleetView.h"

void BonusFleetPm::init()
{
    instance = this;
    GameSignals::instance->applicationLoginResponseArrived->addOnce({this, &BonusFleetPm::onApplicationLoginResponse});
    ViewInitRequestCommand::register_("BonusFleetView", &BonusFleetView::initByStartClipProgramName);
}

void BonusFleetPm::onApplicationLoginResponse(Ref<Object> response)
{
    _fleets = as<ApplicationLoginResponse>(response)->bonusFleets;
}

Ref<BonusFleet> BonusFleetPm::getBonusFleet(Text id) const
{
    return firstIn(_fleets, [&](const BonusFleet& fleet) { return fleet.id == id; });
}

Ref<BonusFleet> BonusFleetPm::getBonusFleetByProgramName(Text programName) const
{
    return firstIn(_fleets, [&](const BonusFleet& fleet) { return fleet.programName == programName; });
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
    if (!_fleets)
        _fleets = make<List<Ref<BonusFleet>>>();
    if (auto held = getBonusFleet(fleet->id))
        _fleets[_fleets->indexOf(held)] = fleet;
    else
        _fleets->push(fleet);
    _updated->dispatch(fleet);
}

void BonusFleetPm::updateShip(Ref<BonusShip> bonusShip)
{
    for (auto& fleet : presentIn(_fleets))
        if (fleet->id == bonusShip->fleetId)
            fleet->update(bonusShip);
}
