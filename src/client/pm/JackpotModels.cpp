/*
 * Keeps the jackpot records that the server sends and puts their amounts on the screen. A login
 * delivers the fire jackpots, whose progressive values are seeded and then entered by id into the
 * map of ProgressiveJackpotsPm. A clip that raises "ProgressiveJackpot_Init" looks its value up
 * there and shows it as plain text or as a running count. The rara jackpots also start from the
 * login, but polling replaces their list while the lobby is on view, and listeners hear of new
 * amounts through one signal.
 */
#include "GameSignals.h"
#include "common/gui/TickupHelper.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/firejackpot/FireJackpotLobbyData.h"
#include "data/starjackpot/RaraJackpotData.h"
#include "pm/NewTotalBetManager.h"
#include "pm/ProgressiveJackpotsPm.h"
#include "pm/RaraJackpotsPm.h"
#include "rpc/OrvixRPC.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "services/starjackpot/RaraJackpotCommand.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/RaraClipSharedSignal.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/fireJackpot/ApplicationFireJackpotPm.h"
#include "ui/polling/DataPollingService.h"

// ---- Fire jackpots ----

void ApplicationFireJackpotPm::destroyByContext()
{
    instance = nullptr;
    _appLoginFireJackpot = nullptr;
}

void ApplicationFireJackpotPm::onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message)
{
    _appLoginFireJackpot = message->response()->appLoginFireJackpot;
    if (!_appLoginFireJackpot)
        return;
    for (auto& jackpot : presentIn(_appLoginFireJackpot->fireJackpots)) {
        // Seeding comes first, so that a value already includes its seed when
        // ProgressiveJackpotsPm can hand it to a clip.
        updatePlayerProgressiveJackpots(jackpot, jackpot->progressiveJackpots);
        ProgressiveJackpotsPm::instance->updateList(jackpot->progressiveJackpots);
    }
}

Ref<List<Ref<FireJackpotLobbyData>>> ApplicationFireJackpotPm::getJackpotsForRoom(double roomId) const
{
    // Before a login has brought fire jackpots, callers get an empty list here, while the two
    // lookups below return null.
    return _appLoginFireJackpot ? _appLoginFireJackpot->getFireJackpotsForRoom(roomId)
                                : make<List<Ref<FireJackpotLobbyData>>>();
}

Ref<FireJackpotLobbyData> ApplicationFireJackpotPm::getJackpotById(double id) const
{
    return _appLoginFireJackpot ? _appLoginFireJackpot->getFireJackpotById(id) : nullptr;
}

Ref<FireJackpotLobbyData> ApplicationFireJackpotPm::getJackpotByProgramName(Text programName) const
{
    return _appLoginFireJackpot ? _appLoginFireJackpot->getFireJackpotByProgramName(programName) : nullptr;
}

// Returns one part of an id that is divided by dots, counted from 0. For "a.b.c", place 1 gives
// "b" and place 2 gives "c". A null id or one with too few parts gives null.
static Text fieldOf(const Text& id, size_t place)
{
    auto fields = id ? id.split(".") : std::vector<Text>();
    return place < fields.size() ? fields[place] : nullptr;
}

Text ApplicationFireJackpotPm::extractFireJackpotNameFromProgressiveData(Ref<ProgressiveJackpotData> data)
{
    return fieldOf(data->id, 1);
}

Text ApplicationFireJackpotPm::extractRewardNameFromProgressiveData(Ref<ProgressiveJackpotData> data)
{
    return fieldOf(data->id, 2);
}

void ApplicationFireJackpotPm::updatePlayerProgressiveJackpots(
    Ref<FireJackpotLobbyData> fireJackpot, Ref<Progressives> progressiveJackpots)
{
    if (notifyAspect<"ApplicationFireJackpotPm.updatePlayerProgressiveJackpots">(
            this, fireJackpot, progressiveJackpots))
        return;
    // Values of other models keep the amount that the server sent. The seed depends on the total
    // bet at the time of this call.
    for (auto& data : presentIn(progressiveJackpots))
        if (data->model == FIRE_JACKPOT_PLAYER_PROGRESSIVE_MODEL)
            data->addSeed(NewTotalBetManager::instance->totalBet());
}

void ApplicationFireJackpotPm::updateBetProgressiveData(Ref<Progressives> betProgressiveJackpots)
{
    if (_appLoginFireJackpot)
        for (auto& data : presentIn(betProgressiveJackpots))
            _appLoginFireJackpot->updateWinSoFar(data);
}

// ---- Progressive values ----

void ProgressiveJackpotsPm::init()
{
    instance = this;
    RaraClipSharedSignal::getSignal("ProgressiveJackpot_Init")->add({this, &ProgressiveJackpotsPm::onInitRequest});
}

void ProgressiveJackpotsPm::onInitRequest(Value clip)
{
    make<ProgressiveJackpotHelper>(clip.as<RaraClip>())->install();
}

void ProgressiveJackpotsPm::updateList(Ref<List<Ref<ProgressiveJackpotData>>> progressiveJackpots)
{
    for (auto& data : presentIn(progressiveJackpots))
        update(data);
}

void ProgressiveJackpotsPm::update(Ref<ProgressiveJackpotData> data)
{
    // A value without an id could never be looked up, so it is left out. A later value with the
    // same id takes the place of the earlier one.
    if (!data->id.isNull())
        _map->set(data->id, data);
}

// Reads the counting settings from a clip. Returns null for a null clip and for unusable settings,
// which lets install() try the clip and then its parent without checks of its own.
Ref<ProgressiveJackpotTickupProperties> ProgressiveJackpotTickupProperties::of(Ref<RaraClip> clip)
{
    if (!clip)
        return nullptr;
    auto found = make<ProgressiveJackpotTickupProperties>();
    found->tickupDuration = clip->getClientProperty("jackpotTickupDuration", 0).toNumber();
    found->startingValuePercentage = clip->getClientProperty("jackpotTickupStartingValuePercentage", 0).toNumber();
    // The percentage is a fraction of the prize, so 0.9 is accepted and 90 is not. Properties that
    // aren't set read as 0 and fail here too.
    bool isUsable =
        found->tickupDuration > 0 && found->startingValuePercentage > 0 && found->startingValuePercentage <= 1;
    return isUsable ? found : nullptr;
}

void ProgressiveJackpotHelper::install()
{
    auto jackpot = ProgressiveJackpotsPm::instance->getJackpot(_raraClip->getClientProperty("jackpotId").to<Text>());
    // An unknown id isn't an error: the clip moves to its "#Unknown" frame if it has one, and no
    // amount is written.
    if (!jackpot) {
        ClipUtils::gotoAndStopIfExists(_raraClip, "#Unknown");
        return;
    }
    // The clip's own settings win over those of its parent. If neither has usable ones, the amount
    // appears at once, without counting.
    auto counting = ProgressiveJackpotTickupProperties::of(_raraClip);
    if (!counting)
        counting = ProgressiveJackpotTickupProperties::of(as<RaraClip>(_raraClip->parent()));
    auto label = as<ITextField>(_raraClip->fishSmartTextField("progressiveJackpotLabel"));
    if (!label)
        return;
    if (!counting)
        return label->setText(NumberFormatUtils::formatNumber(jackpot->prizeAmount));
    auto counter = make<TickupHelper>(label.object());
    // With a prize of 1000 and a fraction of 0.9, the label starts at 900 and counts up to 1000
    // within the duration.
    counter->setValue(jackpot->prizeAmount * counting->startingValuePercentage);
    counter->tickup(jackpot->prizeAmount, counting->tickupDuration);
    _raraClip->putClientProperty(TICKUP_HELPER_PROPERTY_NAME, counter);
}

// ---- Rara jackpots ----

void RaraJackpotCommand::onEndedTournamentAcknowledgeRequest(Ref<EndedRaraJackpotAcknowledgeRequest> request)
{
    make<OrvixRPC>("raraJackpotFacade", "acknowledgeEndedJackpot", request)->call();
}

void RaraJackpotsPm::init()
{
    instance = this;
    // Polling starts only after the application's models are initialized, and addOnce keeps a
    // repeated signal from scheduling it twice.
    GameSignals::instance->applicationModelsInitialized->addOnce({this, &RaraJackpotsPm::startPolling});
}

void RaraJackpotsPm::startPolling()
{
    DataPollingService::instance->scheduleDataPolling(DataPollingSchedulerId::Scheduler_30_Seconds, this);
}

void RaraJackpotsPm::destroyByContext()
{
    instance = nullptr;
    _jackpotDefinitions = nullptr;
    _jackpotListUpdated->removeAll();
}

void RaraJackpotsPm::onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message)
{
    // A login without this part leaves the definitions from before in place.
    if (auto part = message->response()->appLoginRaraJackpotData)
        _jackpotDefinitions = part->jackpotDefinitions;
}

Ref<BaseOrvixRPCObject> RaraJackpotsPm::createDataPollingRequest()
{
    // Outside the lobby there is no request to send, so the result is null.
    return ApplicationGameView::currentView() == ApplicationGameView::Lobby ? make<UserRaraJackpotsRequest>() : nullptr;
}

void RaraJackpotsPm::onRaraJackpotPrizePoolResponse(Ref<UserRaraJackpotsResponse> response)
{
    // The whole list is replaced, including amounts that updatePrizePool() wrote into the old
    // definitions. Code that holds an old definition no longer sees updates.
    _jackpotDefinitions = response->jackpotDefinitions;
    _jackpotListUpdated->dispatch();
}

Ref<RaraJackpotDefinition> RaraJackpotsPm::getDefinitionById(double id) const
{
    return firstIn(_jackpotDefinitions, [&](auto& definition) { return definition.id == id; });
}

Ref<RaraJackpotDefinition> RaraJackpotsPm::getDefinitionByProgramName(Text programName) const
{
    return firstIn(_jackpotDefinitions, [&](auto& definition) { return definition.programName == programName; });
}

// Returns the matching definitions in the server's order, or an empty list, but never null.
// Definitions without a room list are skipped.
Ref<RaraJackpotsPm::Definitions> RaraJackpotsPm::getDefinitionsByRoomId(double requestRoomId) const
{
    auto found = make<Definitions>();
    for (auto& definition : presentIn(_jackpotDefinitions))
        if (definition->roomIds)
            for (double roomId : definition->roomIds)
                if (roomId == requestRoomId)
                    found->push(definition);
    return found;
}

double RaraJackpotsPm::getRaraJackpotPrizePool(double id) const
{
    auto definition = getDefinitionById(id);
    // The -1 tells an unknown jackpot apart from a prize pool that is really 0.
    return definition ? definition->lastKnownPrizePool : -1;
}

void RaraJackpotsPm::updatePrizePool(double roomId, double prizePool)
{
    auto found = getDefinitionsByRoomId(roomId);
    // Only the room's first definition gets the amount. std::exchange stores it and returns the
    // previous one, so going from 500 to 510 notifies the listeners, and a repeated 510 doesn't.
    if (!found->isEmpty() && std::exchange(found->first()->lastKnownPrizePool, prizePool) != prizePool)
        _jackpotListUpdated->dispatch();
}
