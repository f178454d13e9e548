#pragma once

#include "sample/server/Game.h"

namespace sample {

// The XP score at which a level is complete.
double scoreToComplete(int level);
// The coins for that.
double levelBonus(int level);
// Adds to the XP score, and pays for each level that is completed by it.
void addScore(Game& game, double score);
// Adds to the VIP score, and pays the welcome bonus of each VIP level that is reached by it.
void addVipScore(Game& game, double score);
// That of a boost, while one runs.
double vipScoreNow(Game& game);
// The VIP points for a purchase at this price, in dollars.
double vipScoreOfPrice(double price);
// What the player gets of an offer of so many coins, by buying it or by watching a video: more at higher levels and VIP
// levels.
double boughtCoins(Game& game, double coins);
double videoCoins(Game& game, double coins);
// The coins of a bonus, raised by the player's VIP level. The factor is one of its fields, such as "dailyBonusFactor".
double raisedByVip(Game& game, double coins, const char* factor);
// By which a promotion multiplies the score of a spin; 1 without one.
double xpFactor(Game& game);
// For scenes: so far into the level, from 0 to 1.
void setLevel(Game& game, int level, double part = 0.3);

// The player as answers carry it.
Json userOf(const Game& game, const char* typeId = "386");

} // namespace sample
