/*
 * Holds the scheduled bonuses from the login and finds them by definition id or program name.
 * init() has to run before the login response arrives, because the handler is added with addOnce()
 * and takes the list from that single dispatch. Afterwards only the claim time of a bonus changes
 * here, and the updated signal passes on the bonus concerned.
 */
#include "pm/ScheduledBonusPm.h"

#include "GameSignals.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/bonus/ScheduledBonus.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "ui/scheduledbonus/ScheduledBonusIndicatorView.h"
#include "ui/scheduledbonus/ScheduledBonusView.h"

void ScheduledBonusPm::init()
{
    instance = this;
    GameSignals::instance->applicationLoginResponseArrived->addOnce(
        this, &ScheduledBonusPm::onApplicationLoginResponse);
    ViewInitRequestCommand::register_("ScheduledBonusView", &ScheduledBonusView::onInitRequest);
    ViewInitRequestCommand::register_("Scheduled_Bonus_Indicator", &ScheduledBonusIndicatorView::initByRaraClip);
}

void ScheduledBonusPm::onApplicationLoginResponse(Ref<Object> response)
{
    _bonuses = as<ApplicationLoginResponse>(response)->scheduledBonuses;
}

Ref<ScheduledBonus> ScheduledBonusPm::getByDefinitionId(double definitionId) const
{
    return firstIn(_bonuses, [&](const ScheduledBonus& bonus) { return bonus.definitionId == definitionId; });
}

Ref<ScheduledBonus> ScheduledBonusPm::getByProgramName(Text programName) const
{
    // A missing name finds nothing, even if a bonus has no name itself.
    return firstIn(
        _bonuses, [&](const ScheduledBonus& bonus) { return programName && bonus.programName == programName; });
}

void ScheduledBonusPm::updateEarliestTimeToClaim(double definitionId, double earliestTimeToClaim)
{
    auto bonus = getByDefinitionId(definitionId);
    if (!bonus)
        return;
    // The new time is stored before the dispatch, so listeners already read it from the bonus.
    bonus->earliestTimeToClaim = earliestTimeToClaim;
    _updated->dispatch(bonus);
}
