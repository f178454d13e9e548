/*
 * Keeps the daily bonus that came with the login and hands out what is needed to show it. Until
 * the login response arrives, _login is null, so the task and the package list are the empty
 * variants. Clips in the artwork ask by name for the calendar days and the VIP table, and get them
 * filled by DailyBonusPopup.
 */
#include "pm/DailyBonusPm.h"

#include "GameSignals.h"
#include "common/tasks/NoOpTask.h"
#include "data/app/ApplicationLoginResponse2.h"
#include "data/dailyBonus/DailyBonusLogin.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/RaraClip.h"
#include "ui/dailyBonus/DailyBonusPopup.h"

void DailyBonusPm::init()
{
    instance = this;
    GameSignals::instance->applicationLoginResponseArrived->addOnce(this, &DailyBonusPm::onApplicationLoginResponse);
    ViewInitRequestCommand::register_("DailyBonusDays", {this, &DailyBonusPm::onCalendarRequest});
    ViewInitRequestCommand::register_("DailyBonusVIP", &DailyBonusPopup::processVipTable);
    SharedMap::registerInvoke("DailyBonus.createAppLoginTask", {this, &DailyBonusPm::createAppLoginTask});
    SharedMap::registerInvoke("DailyBonus.createAppLoginPakUrls", {this, &DailyBonusPm::createAppLoginPakUrls});
}

void DailyBonusPm::onApplicationLoginResponse()
{
    auto extra = ApplicationLoginResponse2::instance();
    // A login without the second response counts as a login without a bonus, and the methods below
    // test only _login.
    _login = extra ? as<DailyBonusLogin>(extra->dailyBonus) : nullptr;
}

Ref<ITask> DailyBonusPm::createAppLoginTask()
{
    if (_login)
        return make<DailyBonusPopup>(nullptr);
    return make<NoOpTask>();
}

Ref<List<Text>> DailyBonusPm::createAppLoginPakUrls() { return _login ? _login->getAllPakUrls() : make<List<Text>>(); }

void DailyBonusPm::onCalendarRequest(Ref<RaraClip> clip) { DailyBonusPopup::processCalendarDays(clip, claimResponse); }
