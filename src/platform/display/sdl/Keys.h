#pragma once

#include <SDL_keycode.h>

// Returns the code that KeyEvent has for this key, or 0 if there is none.
int keyCodeOf(SDL_Keycode key);
