/*
 * Holds the fire jackpots of the latest login response and answers searches from them. A login
 * also seeds the player progressives and then hands each jackpot's progressive values to
 * ProgressiveJackpotsPm. Later bet progressive values are passed into the same login data, so they
 * have an effect only after a login that contained it.
 */
#include "ui/fireJackpot/ApplicationFireJackpotPm.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/firejackpot/FireJackpotLobbyData.h"
#include "pm/NewTotalBetManager.h"
#include "pm/ProgressiveJackpotsPm.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"

void ApplicationFireJackpotPm::onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message)
{
    // Replaces the earlier data even if the new response has none; the searches then return an
    // empty list or null.
    _appLoginFireJackpot = message->response()->appLoginFireJackpot;
    if (!_appLoginFireJackpot)
        return;
    for (auto& jackpot : presentIn(_appLoginFireJackpot->fireJackpots)) {
        // The seeds must be added before the list is handed on, so that ProgressiveJackpotsPm
        // receives values that include them.
        updatePlayerProgressiveJackpots(jackpot, jackpot->progressiveJackpots);
        ProgressiveJackpotsPm::instance->updateList(jackpot->progressiveJackpots);
    }
}

Ref<List<Ref<FireJackpotLobbyData>>> ApplicationFireJackpotPm::getJackpotsForRoom(double roomId) const
{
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

static Text fieldOf(const Text& id, size_t place)
{
    // Places count from 0: for the id "a.b.c", place 1 gives "b" and place 2 gives "c". With
    // "a.b", place 2 is past the end and gives null.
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
    // A hook that handles the call replaces the seeding below.
    if (notifyAspect<"ApplicationFireJackpotPm.updatePlayerProgressiveJackpots">(
            this, fireJackpot, progressiveJackpots))
        return;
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
