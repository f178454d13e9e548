#pragma once

#include "sample/server/Game.h"

namespace sample {

// The player's team in the Mirtaz edition. In game.player["buddies"], "prepared" lists what the next spins bring beside
// their reels, one each: the kind of a mini-game, or {"kind": ..., wishes}; "energy", "shield", "struck", "snagged" or
// "levelUp". With "byChance" false nothing else comes.
Json& teamOf(Game& game);
// Whether the last login came from that edition.
bool playsWithBuddies(Game& game);

// In that edition it raises bought coins, in place of the XP and VIP levels.
inline double coinsFactorOfChapter(int level) { return 1 + level / 4.; }

constexpr double kCoinsForEnergy = 2000;
constexpr const char* kBuddies[] = {"finn", "pip", "momo", "bruno", "tara", "luna", "leo"};

// The player's own, as answers carry it.
Json buddyOf(Game& game, const std::string& programName);
// Another player (Friends.h), with the leader of their chapter.
Json rivalOf(Game& game, const char* typeId, int id);
void addEnergy(Game& game, double energy);
void addGems(Game& game, double gems);
void unlockBuddy(Game& game, const std::string& programName);

} // namespace sample
