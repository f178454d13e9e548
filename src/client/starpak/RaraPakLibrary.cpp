/*
 * Keeps the registered packages and finds the one that serves a linkage name. registerLibrary()
 * files a package under its own name and under each name it exports; the create and get functions
 * then let packageOf() choose an exporter, which does the work. Two records govern memory: `users`
 * says who needs a package's media, and `wanted` which packages were asked for directly.
 * endUsageBy() releases media whose last user is gone, unless they are wanted, and this can pass
 * on from package to package. All state is in one Library object, which init() replaces.
 */
#include "starpak/RaraPakLibrary.h"

#include "common/sound/SoundDefinition.h"
#include "common/utils/AspectHooks.h"
#include "platform/log/Log.h"
#include "starpak/LinkageItemNotFoundError.h"
#include "starpak/definition/sound/IRaraPakSound.h"
#include "starpak/ui/AnimatedBitmap2.h"
#include "starpak/ui/RaraClip.h"

#include <ranges>
#include <unordered_set>

static constinit Log logger(RaraPakLibrary::record);

// Returns whether the package is a copy that only one view uses.
static bool isPrivate(const Ref<RaraPak>& pak) { return pak->name().orEmpty().starts_with('|'); }

struct Library {
    // The packages in the order in which they were registered.
    Ref<Map<Text, Ref<RaraPak>>> packages = make<Map<Text, Ref<RaraPak>>>();
    // All packages that export a name, first the private copies. See packageOf().
    std::unordered_map<Text, std::vector<Ref<RaraPak>>> exporters;
    // Who uses the pictures and sounds of a package: the other packages that refer to it, and the requests that are
    // loading it.
    std::unordered_map<Text, std::vector<Text>> users;
    // The packages that were requested by name.
    std::unordered_set<Text> wanted;
    Ref<Signal<Ref<RaraPak>>> formatsMismatch = make<Signal<Ref<RaraPak>>>();

    void exportNames(const Ref<RaraPak>& pak)
    {
        for (Text name : pak->allLinkageNames()) {
            auto& packages = exporters[name];
            // Example: after registering A, |B and C, which export the same name, the list is |B,
            // A, C. So the last entry is a private copy only if all of them are.
            packages.insert(isPrivate(pak) ? packages.begin() : packages.end(), pak);
        }
    }
    void withdrawNames(const Ref<RaraPak>& pak)
    {
        // A package can list a name twice. The first pass then removes both entries, and perhaps
        // the whole list, so the second pass must cope with a missing one.
        for (Text name : pak->allLinkageNames()) {
            auto at = exporters.find(name);
            // An empty list must not stay, because packageOf() takes the last entry of whatever
            // list it finds.
            if (at != exporters.end() && std::erase(at->second, pak) && at->second.empty())
                exporters.erase(at);
        }
    }
};

static Library& library()
{
    static auto& library = *new Library;
    return library;
}

void RaraPakLibrary::init() { library() = Library(); }

Ref<Signal<Ref<RaraPak>>> RaraPakLibrary::pakImageFormatsMismatchSignal() { return library().formatsMismatch; }

void RaraPakLibrary::registerLibrary(Ref<RaraPak> newLibrary)
{
    if (notifyAspect<"RaraPakLibrary.registerLibrary.before">(newLibrary))
        return;
    Text name = newLibrary->name();
    // Must come before any change: a second package with this name would replace the first in the
    // map, while the exports of the first stayed in the index.
    if (containsLibrary(name))
        throw Error("Library already loaded: '" + name + "'");
    logger.debug("Registering RaraPak Library {0}", name);
    library().packages->set(name, newLibrary);
    library().exportNames(newLibrary);
    if (newLibrary->containsImageFormatMismatch())
        pakImageFormatsMismatchSignal()->dispatch(newLibrary);
    // Runs after the names are indexed, so the package's scripts can already be found by name.
    newLibrary->onRegister();
    notifyAspect<"RaraPakLibrary.registerLibrary.after">(newLibrary);
}

void RaraPakLibrary::unregisterLibrary(Text libraryName)
{
    if (libraryName.isNull() || notifyAspect<"RaraPakLibrary.unregisterLibrary.before">(libraryName))
        return;
    auto pak = getLibrary(libraryName);
    if (!pak)
        return;
    logger.debug("UnRegistering RaraPak Library {0}", libraryName);
    // Without this, disposeLibraryMedia() would keep the media for the remaining users. The
    // package must still be in the map then, because that function looks it up by name.
    library().users.erase(libraryName);
    disposeLibraryMedia(libraryName);
    library().packages->remove(libraryName);
    library().withdrawNames(pak);
    pak->onRemovedFromLibrary();
    notifyAspect<"RaraPakLibrary.unregisterLibrary.after">(libraryName);
}

void RaraPakLibrary::disposeLibraryMedia(Text libraryName)
{
    if (notifyAspect<"RaraPakLibrary.disposeLibraryMedia.before">(libraryName))
        return;
    // Even if others still use the media, the wish is dropped, so endUsageBy() can release them
    // with the last user.
    library().wanted.erase(libraryName);
    if (auto pak = getLibrary(libraryName); pak && !library().users.contains(libraryName)) {
        pak->disposeAllMediaFromGpuAndRam();
        // A released package no longer needs the packages it refers to, so their media may be
        // released in turn.
        endUsageBy(libraryName);
    }
    notifyAspect<"RaraPakLibrary.disposeLibraryMedia.after">(libraryName);
}

void RaraPakLibrary::clearLibrary()
{
    for (Text name : getAllLibraryNames())
        try {
            unregisterLibrary(name);
        } catch (const std::exception& error) {
            logger.error("Could not unregister {0}: {1}", name, Error::from(error).stackText());
        }
    // The listeners for mismatches stay connected until the application ends.
    auto signal = pakImageFormatsMismatchSignal();
    // The fresh Library also drops packages that could not be unregistered above.
    init();
    library().formatsMismatch = signal;
}

bool RaraPakLibrary::renameLibrary(Text oldName, Text newName)
{
    auto pak = getLibrary(oldName);
    if (!pak || (newName != oldName && containsLibrary(newName)))
        return false;
    library().packages->remove(oldName);
    library().packages->set(newName, pak);
    pak->setName(newName);
    for (auto& [external, users] : library().users)
        std::replace(users.begin(), users.end(), oldName, newName);
    return true;
}

void RaraPakLibrary::rebuildLinkageMap()
{
    // exportNames() doesn't look for duplicates, so without this each package would be listed
    // twice.
    library().exporters.clear();
    for (auto pak : allPaks())
        library().exportNames(pak);
}

Ref<RaraPak> RaraPakLibrary::getLibrary(Text name) { return library().packages->get(name); }
Ref<List<Text>> RaraPakLibrary::getAllLibraryNames() { return library().packages->keys(); }
Ref<List<Ref<RaraPak>>> RaraPakLibrary::allPaks() { return library().packages->values(); }

Ref<List<Text>> RaraPakLibrary::allPaksNames()
{
    auto names = make<List<Text>>();
    for (auto pak : allPaks())
        names->push(pak->name());
    return names;
}

Ref<RaraPakMediaState> RaraPakLibrary::getLibraryMediaState(Text name)
{
    auto pak = getLibrary(name);
    return pak ? pak->mediaState() : RaraPakMediaState::DownloadingToMobileDisk;
}

void RaraPakLibrary::markExternalPakUsage(Text externalPak, Text usingPak)
{
    // Creates the entry if there is none. A new entry gets its first user below, so no empty one
    // is left that would stop disposeLibraryMedia().
    auto& users = library().users[externalPak];
    if (std::find(users.begin(), users.end(), usingPak) != users.end())
        return;
    users.push_back(usingPak);
    logger.debug(
        "Marking that external pak {0} is used by {1} (usage count: {2})", externalPak, usingPak, users.size());
}

void RaraPakLibrary::endUsageBy(Text user)
{
    std::vector<Text> unused;
    // Example: popup P uses A, A uses B, and neither is wanted. endUsageBy(P) finds A unused and
    // disposes of it, which calls endUsageBy(A) and so releases B as well. Since these calls
    // change `users`, the names are collected first, and nothing is erased from the map while it
    // is walked through.
    for (auto& [used, users] : library().users)
        if (std::erase(users, user) && users.empty())
            unused.push_back(used);
    // Must happen before the disposal, which keeps the media of a package that still has an entry.
    for (auto& name : unused)
        library().users.erase(name);
    for (auto& name : unused)
        if (!library().wanted.contains(name))
            disposeLibraryMedia(name);
}

void RaraPakLibrary::markWanted(Text pakName) { library().wanted.insert(pakName); }

// ---- By linkage name ----

Ref<RaraPak> RaraPakLibrary::packageOf(const Text& linkageName)
{
    auto at = library().exporters.find(linkageName);
    if (at == library().exporters.end())
        return nullptr;
    // Popups have one package for upright screens and another one for wide screens, which export the same names. The
    // pictures and sounds of one of them have usually been released. Scripts are always in memory.
    for (auto& pak : at->second | std::views::reverse)
        if (!isPrivate(pak) && (pak->mediaState() == RaraPakMediaState::InRAM || pak->getClassByFQDN(linkageName)))
            return pak;
    // No shared exporter is ready, so the one registered last is used. If only private copies
    // export the name, this is the one registered first.
    return at->second.back();
}

Ref<RaraPak> RaraPakLibrary::packageFor(const Text& linkageName, const char* missing, const char* end)
{
    auto pak = packageOf(linkageName);
    if (!pak)
        throw LinkageItemNotFoundError(missing + linkageName + end);
    return pak;
}

Ref<LinkageItem> RaraPakLibrary::getDefinition(Text fqdn)
{
    auto pak = packageOf(fqdn);
    return pak ? pak->getLinkageItem(fqdn) : nullptr;
}

Ref<RaraClip> RaraPakLibrary::createRaraClip(Text fqdn)
{
    return packageFor(fqdn, "RaraClip not found - '")->createRaraClipInstance(fqdn);
}

Ref<AnimatedBitmap2> RaraPakLibrary::createAnimatedBitmap(Text fqdn)
{
    return packageFor(fqdn, "AnimatedBitmap not found - '")->createAnimatedBitmapInstance(fqdn);
}

Ref<Object> RaraPakLibrary::createInstance(Text fqdn)
{
    return packageFor(fqdn, "RaraPak Linkage not found - '")->createInstance(fqdn);
}

Ref<Texture> RaraPakLibrary::getTexture(Text fqdn)
{
    return packageFor(fqdn, "Texture not found - ", "")->getTextureByLinkage(fqdn);
}

Ref<IRaraPakSound> RaraPakLibrary::getRaraPakSound(Text fqdn)
{
    // Unlike packageFor(), this lets an unknown name pass as null. But an item of another kind
    // makes getSoundByLinkage() throw.
    auto pak = packageOf(fqdn);
    return pak ? pak->getSoundByLinkage(fqdn) : nullptr;
}

Ref<Sound> RaraPakLibrary::getSound(Text fqdn)
{
    auto sound = getRaraPakSound(fqdn);
    return sound ? sound->getSound() : nullptr;
}

Ref<SoundDefinition> RaraPakLibrary::playSoundSafely(Text soundFqdn)
{
    try {
        auto sound = getRaraPakSound(soundFqdn);
        return sound ? sound->play() : nullptr;
    } catch (const std::exception&) {
        return nullptr;
    }
}

// ---- For the log ----

Text RaraPakLibrary::printLoadedPaks()
{
    Text text = "*\n";
    // Goes through the states one by one, so a state without packages is listed too, with "none."
    for (auto state : constantsOf<RaraPakMediaState>()) {
        text += "The following paks are " + state->name() + ":\n";
        auto names = make<List<Text>>();
        for (auto pak : allPaks())
            if (pak->mediaState() == state)
                names->push(pak->shortName());
        names->sort(std::less<Text>());
        for (int i = 0; i < names->size(); ++i)
            text += Text("    ") + (i + 1) + ". " + names[i] + "\n";
        if (names->isEmpty())
            text += "    none.\n";
    }
    return text + "*\n";
}

Text RaraPakLibrary::printLoadedPaksWithLinkages()
{
    Text text = "All PAKs and linkages:\n";
    for (auto pak : allPaks()) {
        text += pak->shortName() + " (" + pak->name() + "):\n";
        // Sorting a copy leaves the package's own list in its order.
        auto names = pak->allLinkageNames()->copy();
        names->sort(std::less<Text>());
        for (Text name : names)
            text += "          " + name + "\n";
        text += "\n";
    }
    return text;
}
