/*
 * Finds the art package of a jackpot by its URL and makes clips from it. A missing URL, package or
 * linkage item gives null, which callers must handle as "no art".
 */
#include "ui/lingoJackpot/LingoJackpotClips.h"

#include "data/lingojackpot/LingoJackpotData.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"

Ref<RaraPak> pakOfLingoJackpot(const Ref<LingoJackpotData>& jackpot)
{
    return jackpot->roomPakUrl ? RaraPakLibrary::getLibrary(jackpot->roomPakUrl) : nullptr;
}

Ref<RaraClip> createLingoJackpotClip(const Ref<LingoJackpotData>& jackpot, const char* name)
{
    auto pak = pakOfLingoJackpot(jackpot);
    Text linkage = Text("com.orvanta.lingojackpot.") + name;
    return pak && pak->containsLinkageItem(linkage) ? pak->createRaraClipInstance(linkage) : nullptr;
}
