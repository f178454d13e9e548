#pragma once

class RaraClip;
class RaraPak;
class LingoJackpotData;

// Returns the package with the art of a jackpot, or null if it is not loaded.
Ref<RaraPak> pakOfLingoJackpot(const Ref<LingoJackpotData>& jackpot);

// Creates a clip from the package of a jackpot. Returns null if the package lacks it.
Ref<RaraClip> createLingoJackpotClip(const Ref<LingoJackpotData>& jackpot, const char* name);
