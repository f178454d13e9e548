#pragma once

#include "sample/server/Game.h"

namespace sample {

// What the player gathers, as answers carry it. Each begins with its scene, or when it is first asked for.

// Its packs have the id 1; game.player["album"]["packs"] counts them.
Json albumOf(Game& game);
// Draws the stickers of one pack into the album, and pays what they bring.
Json openStickerPack(Game& game);
// game.player["quest"]["moves"] counts its moves.
Json questOf(Game& game);
// game.player["piggyBank"]["value"] is what it holds.
Json piggyBankOf(Game& game);

} // namespace sample
