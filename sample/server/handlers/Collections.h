#pragma once

#include "sample/server/Game.h"

namespace sample {

// The player's sticker album, board game and piggy bank, in the form that the client expects. Each of them begins with
// its scene, or when its function is first called.

// Returns the sticker album. The number of packs that can be opened is game.player["album"]["packs"].
Json albumOf(Game& game);
// Opens a pack: adds its stickers to the album, and pays the coins that they bring.
Json openStickerPack(Game& game);
// Returns the board game. The number of moves that are left is game.player["quest"]["moves"].
Json questOf(Game& game);
// Returns the piggy bank. The number of coins in it is game.player["piggyBank"]["value"].
Json piggyBankOf(Game& game);

} // namespace sample
