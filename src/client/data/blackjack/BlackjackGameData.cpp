/*
 * Answers questions about the state of a blackjack table as the server has sent it. Hands report
 * their own state, the player data derives from them whether the player is still in play, and the
 * game data searches its players with these checks. A search that finds nobody gives null.
 */
#include "data/blackjack/BlackjackGameData.h"

#include "common/utils/ListSearch.h"
#include "data/blackjack/BlackjackUtils.h"

// Depends on the order of the constants: Playing, PlayingInsurance and Completed come after
// PlacingBets.
bool BlackjackGameStatus::wereCardsGiveToPlayers() const { return ordinal() > PlacingBets->ordinal(); }
bool BlackjackHandState::isCompleted() const { return ordinal() != Playing->ordinal(); }

bool BlackjackPlayerHand::dealtWithBlackjack() const
{
    return holdsTwoCards() && BlackjackUtils::computeHighScore(cards) == 21;
}

Ref<BlackjackPlayerHand> BlackjackPlayerHand::createForSplit() const
{
    return make<BlackjackPlayerHand>(
        make<List<Ref<BlackjackCard>>>(std::vector{getCard(0)}), BlackjackHandState::Playing);
}

Ref<OrvixRPCObject> BlackjackPlayerHand::fromJSONObject(Ref<JSONObject> jsonObject)
{
    // Replaces the NaN before the fields are read. Doing it afterwards would erase the amount that
    // the server has sent.
    winAmount = 0;
    return BaseOrvixRPCObject::fromJSONObject(jsonObject);
}

int BlackjackGamePlayerData::getActivePlayingHand() const
{
    auto inPlay = [](auto& hand) { return hand && hand->handState == BlackjackHandState::Playing; };
    return inPlay(hand1) ? 0 : inPlay(hand2) ? 1 : -1;
}

Ref<BlackjackGamePlayerData> BlackjackGameData::getPlayer(double playerId) const
{
    return firstIn(players, [&](auto& player) { return player.userId == playerId; });
}

Ref<BlackjackGamePlayerData> BlackjackGameData::getPlayerAtSeat(int seatNumber) const
{
    return firstIn(players, [&](auto& player) { return player.seatNumber == seatNumber; });
}

Ref<BlackjackGamePlayerData> BlackjackGameData::getAppUser() const
{
    return firstIn(players, [](auto& player) { return player.isAppUser(); });
}

// Goes by the hands and not by currentPlayerIdTurn: the first player in the list with a hand in
// play is returned.
Ref<BlackjackGamePlayerData> BlackjackGameData::getActivePlayer() const
{
    return firstIn(players, [](auto& player) { return player.isActive(); });
}

bool BlackjackGameData::isAppUserCurrentlyPlaying() const
{
    if (gameStatus != BlackjackGameStatus::Playing)
        return false;
    auto player = getAppUser();
    return player && player->userId == currentPlayerIdTurn && player->isActive();
}

std::vector<Ref<TablePlayerData>> BlackjackGameData::seated() const
{
    auto present = presentIn(players);
    return {present.begin(), present.end()};
}
