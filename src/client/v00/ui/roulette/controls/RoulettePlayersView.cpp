/*
 * Seats the players of each game state around the table and answers where a player sits, which the
 * chip layer needs to place its stacks and let them fly. New states go through updateSeats, which
 * holds back the wins in the balances; showBalancesAfterGame reveals them later. Players who
 * weren't seated before are collected on the way, and showPlayerProfileHintIfPossible introduces
 * them one at a time.
 */
#include "v00/ui/roulette/controls/RoulettePlayersView.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/tasks/MethodTask.h"
#include "common/utils/ListSearch.h"
#include "data/roulette/RouletteGameData.h"
#include "pm/CoinLedger.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/roulette/pm/RouletteRoomPm.h"
#include "v00/ui/table/TableSeatView.h"

void RoulettePlayersView::processClip(Ref<RaraClip> mainClip)
{
    for (auto clip : mainClip->fishClipsByIndex("seat"))
        _seats.push_back(own(make<TableSeatView>(Function<void(double)>(model(), &RouletteRoomPm::sendLike)), clip));
    if (_seats.empty())
        throw Error("The table's art has no seats");
    _hint = part(mainClip, "profileHint");
    _hint->setTouchable(false);
}

void RoulettePlayersView::initView(Ref<RouletteGameData> gameData)
{
    updateSeats(gameData);
    // On entering the room all seats are filled for the first time, so everyone else would count
    // as a newcomer.
    _newcomers.clear();
}

Ref<ITask> RoulettePlayersView::createUpdateSeatsTask(Ref<RouletteGameData> gameData)
{
    return MethodTask::create({this, &RoulettePlayersView::updateSeats, gameData});
}

void RoulettePlayersView::updateSeats(Ref<RouletteGameData> gameData)
{
    auto own = gameData->getAppUser();
    // Bets that the server has refused, or never heard of, come back this way.
    if (own && gameData->appUserReset && gameData->gameStatus == RouletteGameStatus::Playing) {
        CoinLedger::showOutcome();
        CoinLedger::takeBalance(own->balance, own);
    }

    auto players = presentIn(gameData->players);
    for (size_t i = 0; auto& placed : placePlayers({players.begin(), players.end()}, int(_seats.size()), 0)) {
        auto player = as<RouletteGamePlayerData>(placed);
        // This must come before seat.seat(player), after which the player would be found and never
        // count as new.
        if (player && player != own && seatIndexOf(player->userId) < 0)
            _newcomers.push_back(player->userId);
        auto& seat = *_seats[i++];
        seat.seat(player);
        // The balance already contains the win, which would give the result away. A balance of
        // 1200 with a win of 200 is shown as 1000.
        if (player)
            seat.showBalance(player->balance - player->winAmount());
        seat.setHighlighted(false);
    }
}

void RoulettePlayersView::showBalancesAfterGame(Ref<RouletteGameData> gameData)
{
    for (auto& player : presentIn(gameData->players))
        if (int index = seatIndexOf(player->userId); index >= 0) {
            _seats[size_t(index)]->showBalance(player->balance);
            _seats[size_t(index)]->setHighlighted(player->winAmount() > 0);
        }
}

void RoulettePlayersView::showPlayerProfileHintIfPossible()
{
    // Players may have left since they were noted. Afterwards each remaining id has a seat, on
    // which the index below relies.
    std::erase_if(_newcomers, [this](double userId) { return seatIndexOf(userId) < 0; });
    // While a hint plays or betting is closed, the newcomers stay in the list for a later call.
    if (_newcomers.empty() || _hint->isPlaying() || !model()->isBetPlacingAllowed())
        return;
    // The player who arrived last is introduced first.
    auto seat = _seats[size_t(seatIndexOf(_newcomers.back()))];
    _newcomers.pop_back();
    auto player = seat->player();
    GuiUtils::setLocation(_hint, GuiUtils::convertPoint(seat->clip(), _hint->parent()));
    _hint->gotoAndPlay("#Play");
    Text name = Text(player->firstName.orEmpty()) + " " + Text(player->lastName.orEmpty());
    ContainerUtils::updateSmartTextField(_hint, "nameLabel", name.trim());
    ContainerUtils::updateSmartTextFieldWithSingleParam(_hint, "levelLabel", player->levelNumber);
}

void RoulettePlayersView::showLike(double userId)
{
    if (int index = seatIndexOf(userId); index >= 0)
        _seats[size_t(index)]->showLike();
}

int RoulettePlayersView::seatIndexOf(double userId) const
{
    // Empty seats have no player, so that is checked before the id. The result for an unseated
    // player is -1, which callers must test before they use it as an index.
    auto seat = std::ranges::find_if(_seats, [&](auto& s) { return s->player() && s->player()->userId == userId; });
    return seat == _seats.end() ? -1 : int(seat - _seats.begin());
}

Ref<RaraClip> RoulettePlayersView::seatClipOf(double userId) const
{
    int index = seatIndexOf(userId);
    return index < 0 ? nullptr : _seats[size_t(index)]->clip();
}
