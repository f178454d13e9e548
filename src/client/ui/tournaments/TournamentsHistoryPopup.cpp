/*
 * Lists the tournaments played and lets the player open each one again. The popup asks the shared
 * history model for records, and when they arrive makes a row for each. A row's button leads to
 * open, which goes back into the room or shows the standings. Both the choice of button and the
 * click rely on canGoOnWith.
 */
#include "ui/tournaments/TournamentsHistoryPopup.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/ListSearch.h"
#include "data/lobby/Room.h"
#include "data/tournaments/TournamentMessages.h"
#include "pm/LobbyPm.h"
#include "pm/TournamentsHistoryPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/tournaments/JoinTournamentPopup.h"
#include "ui/tournaments/TournamentLeaderBoardPopup.h"

void TournamentsHistoryPopup::showImpl()
{
    initOnTournamentFeature(LazyFeature::TournamentHistoryPopup, {this, &TournamentsHistoryPopup::init});
}

void TournamentsHistoryPopup::init()
{
    createHistory("com.orvanta.tournaments.TournamentsHistoryPopup");
    // Listens before asking, so an immediate answer isn't missed.
    TournamentsHistoryPm::instance->dataArrived()->add(this, &TournamentsHistoryPopup::onHistoryArrived);
    TournamentsHistoryPm::instance->requestTournamentsHistory();
}

void TournamentsHistoryPopup::onHistoryArrived()
{
    auto records = allIn(TournamentsHistoryPm::instance->history()->historyRecords, [](auto&) { return true; });
    showRecords(records->size(), {this, [this, records](Ref<RaraClip> row, int i) { fill(row, records[i]); }});
}

static bool canGoOnWith(const TournamentHistoryRecord& record)
{
    return !record.isTournamentEnded() && !record.userCompletedTournament
        && LobbyPm::instance->isRoomExists(record.roomId);
}

void TournamentsHistoryPopup::fill(Ref<RaraClip> row, Ref<TournamentHistoryRecord> record)
{
    // The room may no longer be known; the name stored in the record's template then takes its
    // place.
    auto room = LobbyPm::instance->getRoomById(record->roomId);
    fillRecord(row, room ? room->uiDisplayName : record->templateProgramName, record->expiryTime,
        record->isTournamentEnded(), record->rank, record->winAmount);

    bool goesOn = canGoOnWith(*record);
    ContainerUtils::hideObject(row, goesOn ? "viewButton" : "continueButton");
    if (auto button = row->fishSmartButton(goesOn ? "continueButton" : "viewButton"))
        button->clicked()->add(this, &TournamentsHistoryPopup::open, record);
}

void TournamentsHistoryPopup::open(Ref<TournamentHistoryRecord> record)
{
    // Checked again at the click, as the tournament may have ended since the row was filled; the
    // button to continue then opens the standings. The room is entered only once this popup has
    // closed, whereas the standings open without closing it. They need no type here, since it
    // isn't used for LOBBY.
    if (canGoOnWith(*record))
        closeThen({this, [record] { JoinTournamentPopup::enterTournamentRoom(record->tournamentId, record->roomId); }});
    else
        make<TournamentLeaderBoardPopup>(record->tournamentId, nullptr, TournamentLeaderBoardPopup::LOBBY)->show();
}

void TournamentsHistoryPopup::popupHidden()
{
    if (auto model = TournamentsHistoryPm::instance)
        model->clear();
    ContestPopup::popupHidden();
}
