/*
 * Shows the player's past slot leaderboards once their lazily loaded feature is available. The
 * popup asks the history model for the data and builds its rows when the model reports their
 * arrival; hiding the popup clears the model again.
 */
#include "ui/leaderboards/SlotLeaderboardsHistoryPopup.h"

#include "common/utils/ListSearch.h"
#include "data/leaderboards/SlotLeaderboardMessages.h"
#include "pm/SlotLeaderboardsHistoryPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/lazy/LazyFeature.h"

void SlotLeaderboardsHistoryPopup::showImpl()
{
    initOnFeatureLoaded(LazyFeature::SlotLeaderboardListPopup, {this, &SlotLeaderboardsHistoryPopup::init});
}

void SlotLeaderboardsHistoryPopup::init()
{
    createHistory("com.orvanta.leaderboard.SlotLeaderboardsHistoryPopup");
    // Listening comes before the request, so that an answer that arrives at once isn't missed.
    SlotLeaderboardsHistoryPm::instance->dataArrived()->add(this, &SlotLeaderboardsHistoryPopup::onHistoryArrived);
    SlotLeaderboardsHistoryPm::instance->requestLeaderboardsHistory();
}

void SlotLeaderboardsHistoryPopup::onHistoryArrived()
{
    auto records = allIn(SlotLeaderboardsHistoryPm::instance->history()->historyRecords, [](auto&) { return true; });
    auto fill = [records](Ref<RaraClip> row, int i) {
        fillRecord(row, records[i]->name, records[i]->expiryTime, true, records[i]->rank, records[i]->winAmount);
    };
    showRecords(records->size(), {this, fill});
}

void SlotLeaderboardsHistoryPopup::popupHidden()
{
    // The model may already be gone when the popup closes, for instance with its room.
    if (auto model = SlotLeaderboardsHistoryPm::instance)
        model->clear();
    ContestPopup::popupHidden();
}
