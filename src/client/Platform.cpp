/*
 * Looks up facts about a platform in a table and builds lists of platforms by running one of the
 * class's own tests on each constant.
 */
#include "Platform.h"

// Indexed by ordinal(), so the rows must keep the order of the constants in Platform. EMULATOR,
// for example, has ordinal 3 and gets "android".
constexpr struct {
    const char *displayName, *ctexPlatform;
} kFacts[] = {
    {"Web", "web_disabled"},
    {"Android", "android"},
    {"iOS", "ios"},
    {"Emulator", "android"},
    {"Windows", "web_disabled"},
};

Text Platform::displayName() const { return kFacts[ordinal()].displayName; }
Text Platform::ctexPlatform() const { return kFacts[ordinal()].ctexPlatform; }

static Ref<List<Ref<Platform>>> all(bool (Platform::*wanted)() const)
{
    auto found = make<List<Ref<Platform>>>();
    for (auto platform : constantsOf<Platform>())
        if ((*platform.*wanted)())
            found->push(platform);
    return found;
}

Ref<List<Ref<Platform>>> Platform::getCanvas() { return all(&Platform::isCanvas); }
Ref<List<Ref<Platform>>> Platform::getCanvasOrWindows() { return all(&Platform::isCanvasOrWindows); }
Ref<List<Ref<Platform>>> Platform::getMobile() { return all(&Platform::isMobile); }
Ref<List<Ref<Platform>>> Platform::getMobileOrWindows() { return all(&Platform::isMobileOrWindows); }
