#pragma once

// Makes the classes of the engine and of the game known by name, and sets what the engine needs from the game
// (HostGame.h). Every program that contains the game calls this first.
void installGame();
