#pragma once

#include <SDL_keyboard.h>

// Returns the code that KeyEvent has for this key, or 0 if there is none. For a letter that isn't Latin, this is the
// code of the letter that an English keyboard has in its place, so that Ctrl+C works everywhere.
int keyCodeOf(const SDL_Keysym& pressed);
