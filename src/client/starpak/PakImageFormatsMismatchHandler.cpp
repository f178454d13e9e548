/*
 * Listens to the library's mismatch signal and reports each package it delivers in the log, as a
 * notification and, for developers and test players, as a client activity. Canvas and Windows are
 * left out. In production, init() postpones listening until the login response shows who plays;
 * elsewhere it listens at once.
 */
#include "starpak/PakImageFormatsMismatchHandler.h"

#include "GameSignals.h"
#include "Platform.h"
#include "platform/log/Log.h"
#include "pm/ClientActivityPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/ApplicationPm.h"

static constinit Log logger(PakImageFormatsMismatchHandler::record);

void PakImageFormatsMismatchHandler::init(Ref<Stage>)
{
    if (_instance)
        return;
    _instance = make<PakImageFormatsMismatchHandler>();
    // The handler depends on the player, who is only known after the login.
    if (OrvixEnvironment::isProduction())
        GameSignals::instance->applicationLoginResponseArrived->addOnce(
            _instance, &PakImageFormatsMismatchHandler::onApplicationLogin);
    else
        _instance->listen();
}

void PakImageFormatsMismatchHandler::onApplicationLogin()
{
    // For other players in production nothing is connected, so report() is never called.
    if (ApplicationPm::isDevModeOrTestPlayer())
        listen();
}

void PakImageFormatsMismatchHandler::listen()
{
    RaraPakLibrary::pakImageFormatsMismatchSignal()->add(this, &PakImageFormatsMismatchHandler::report);
}

void PakImageFormatsMismatchHandler::report(Ref<RaraPak> pak)
{
    if (Platform::current->isCanvasOrWindows())
        return;
    Text text = "CTEX-PNG Mismatch:     " + pak->shortName();
    logger.error("{0}", text);
    NativeStageMessage::showNotification(text);
    // Outside production, players who are neither developers nor testers can get here too.
    if (ApplicationPm::isDevModeOrTestPlayer())
        ClientActivityPm::staticLogClientActivity(
            make<ClientActivity>("CTEX-PNG Mismatch")->log(pak->shortName())->log(pak->name()));
}
