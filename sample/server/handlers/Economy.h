#pragma once

#include "sample/server/Game.h"

namespace sample {

// Returns the total XP score that completes this level.
double scoreToComplete(int level);
// Returns the coins that the player gets for completing this level.
double levelBonus(int level);
// Adds XP, and pays the bonus of each level that this completes.
void addScore(Game& game, double score);
// Adds VIP points, and pays the welcome bonus of each VIP level that this reaches.
void addVipScore(Game& game, double score);
// Returns the player's VIP score. While a VIP boost is active, this is the higher score of the boost.
double vipScoreNow(Game& game);
// Returns the VIP points for a purchase at this price in dollars.
double vipScoreOfPrice(double price);
// Returns how many coins the player gets for an offer of `coins`, if it is paid with money or by watching a video.
// Players with a higher level or VIP level get more.
double boughtCoins(Game& game, double coins);
double videoCoins(Game& game, double coins);
// Increases the coins of a bonus according to the player's VIP level. `factor` is the name of the VIP level's field,
// such as "dailyBonusFactor".
double raisedByVip(Game& game, double coins, const char* factor);
// Returns the factor by which a promotion multiplies the XP for a spin, or 1 if there is none.
double xpFactor(Game& game);
// Returns the total bets from which players can choose. `least` is the lowest one.
std::vector<double> betList(double least = 100);
// Scenes use this to set the player's level. `part` is the progress to the next level, from 0 to 1.
void setLevel(Game& game, int level, double part = 0.3);

// Scenes use this for a player who has never spun.
void becomeBeginner(Game& game);

// Returns the player in the form that the client expects.
Json userOf(const Game& game, const char* typeId = "386");

} // namespace sample
