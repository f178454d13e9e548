#pragma once

#include "sample/server/Game.h"

namespace sample {

// Returns the player's team in the Mirtaz edition. It is kept in game.player["buddies"]. Its "prepared" is a list of
// what the next spins bring in addition to their win, with one of these entries for each spin:
//
//   "energy", "shield", "struck", "snagged" or "levelUp"
//   "Snag", or another kind of mini-game
//   {"kind": "MirtazChest", "royal": true}: a mini-game with wishes
//
// If "byChance" is false, spins bring nothing else.
Json& teamOf(Game& game);
// Returns whether the player's last login came from the Mirtaz edition.
bool playsWithBuddies(Game& game);

// The factor for bought coins in the Mirtaz edition, where it replaces those of the XP and VIP levels.
inline double coinsFactorOfChapter(int level) { return 1 + level / 4.; }

constexpr double kCoinsForEnergy = 2000;
constexpr const char* kBuddies[] = {"finn", "pip", "momo", "bruno", "tara", "luna", "leo"};

// Returns one of the player's buddies in the form that the client expects.
Json buddyOf(Game& game, const std::string& programName);
// Returns another player (see Friends.h) together with their leading buddy.
Json rivalOf(Game& game, const char* typeId, int id);
void addEnergy(Game& game, double energy);
void addGems(Game& game, double gems);
void unlockBuddy(Game& game, const std::string& programName);

} // namespace sample
