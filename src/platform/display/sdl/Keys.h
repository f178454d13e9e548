#pragma once

#include <SDL_keycode.h>

// The program's code (KeyEvent) of a key of SDL's; 0 for those that it has no code for.
int keyCodeOf(SDL_Keycode key);
