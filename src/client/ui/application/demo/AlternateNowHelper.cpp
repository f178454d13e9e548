/*
 * Switches the alternate date on or off through the server. Clearing it sends a request straight
 * away, while setting it first asks for a time. Both paths end in tellServer(), whose callback
 * stores the time in the login response, where isSet() reads it, and then dispatches changed().
 */
#include "ui/application/demo/AlternateNowHelper.h"

#include "ApplicationRestartHelper.h"
#include "GameClock.h"
#include "common/gui/GuiUtils.h"
#include "data/app/ApplicationLoginResponse.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/demo/KV_DateTimeChooser.h"
#include "ui/application/demo/TesterActions.h"
#include "ui/common/ConfirmDialog.h"

bool AlternateNowHelper::isSet() { return ApplicationPm::instance->applicationLoginResponse()->alternateNow > 0; }

Ref<Signal<>> AlternateNowHelper::changed()
{
    if (!_changed)
        _changed = ApplicationRestartHelper::createSignal();
    return _changed;
}

void AlternateNowHelper::onToggleAlternateNow()
{
    // Clearing passes 0 as the time, which makes isSet() false once it is stored.
    isSet() ? tellServer("turnOffAlternateNow", nullptr, 0)
            : TesterActions::withDialogs(&AlternateNowHelper::chooseTime);
}

void AlternateNowHelper::chooseTime()
{
    auto chooser = make<KV_DateTimeChooser>(GuiUtils::createClip("KV_DateTimeChooser"), GameClock::availableNow());
    chooser->getCompleteSignal()->addOnce(chooser, [chooser] {
        if (chooser->approved)
            tellServer("updateAlternateNow", make<GenericData>()->add("time", chooser->date), chooser->date);
    });
    chooser->show();
}

void AlternateNowHelper::tellServer(Text method, Ref<OrvixRPCObject> request, double time)
{
    auto call = make<OrvixRPC>("userFacade", method, request);
    // The time is stored only when the callback runs, so isSet() and caption() keep their old
    // answers until then. It is stored before the dispatch, so that listeners already see the new
    // state.
    call->addCallback({call, [time] {
                           ConfirmDialog::showOkDialog("Please restart game");
                           ApplicationPm::instance->applicationLoginResponse()->alternateNow = time;
                           changed()->dispatch();
                       }});
    call->call();
}
