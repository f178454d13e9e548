#pragma once

#include "starpak/definition/RaraPak.h"

// All packages in memory. Screens create clips, images, sounds and scripts here by their linkage names, such as
// "com.orvanta.fish.SpinButton", whichever package exports them. If several packages export the same name, the one
// registered last is used. But clips, pictures and sounds come from a package that is in memory, if there is one.
class RaraPakLibrary : public Object {
    CLASS()
public:
    static void init();
    static void registerLibrary(Ref<RaraPak> newLibrary);
    // Removes the package from the library. Does nothing if no package has this name.
    static void unregisterLibrary(Text libraryName);
    // Releases the pictures and sounds of the package, which stays in the library. If others still use them, they are
    // released later, with the last user.
    static void disposeLibraryMedia(Text libraryName);
    // Unregisters all packages. An error in one of them doesn't stop it.
    static void clearLibrary();
    // Changes the name of a package. Returns false if there is no such package, or if another one has the new name.
    static bool renameLibrary(Text oldName, Text newName);
    // Updates the index of linkage names. Must be called after script classes were added to a registered package.
    static void rebuildLinkageMap();

    static Ref<RaraPak> getLibrary(Text name);
    static bool containsLibrary(Text name) { return bool(getLibrary(name)); }
    static Ref<List<Text>> getAllLibraryNames();
    PROPERTY static Ref<List<Ref<RaraPak>>> allPaks();
    PROPERTY static Ref<List<Text>> allPaksNames();
    static Ref<RaraPakMediaState> getLibraryMediaState(Text name);
    // Notes that `usingPak` uses the pictures and sounds of the package `externalPak`. It is the name of a package that
    // refers to the other one, or the id of a request that is loading it.
    static void markExternalPakUsage(Text externalPak, Text usingPak);
    // Notes that this user doesn't use any package any more. Those without a user are released, unless markWanted() was
    // called for them.
    static void endUsageBy(Text user);
    // Keeps the pictures and sounds of a package in memory, even if no other package uses them any more. For example,
    // the lobby's symbols stay when a popup that uses some of them has closed.
    static void markWanted(Text pakName);
    // Dispatched with each registered package whose pictures don't have the requested format.
    PROPERTY static Ref<Signal<Ref<RaraPak>>> pakImageFormatsMismatchSignal();

    // ---- By linkage name. Creating or fetching an unknown item throws a LinkageItemNotFoundError ----

    static bool hasLinkage(Text linkageName) { return bool(packageOf(linkageName)); }
    static bool containsLinkage(Text fqdn) { return hasLinkage(fqdn); }
    // Returns the item with this linkage name from any package, or null if there is none. The functions below create an
    // object from the item, and throw an error if there is none.
    static Ref<LinkageItem> getDefinition(Text fqdn);
    static Ref<RaraClip> createRaraClip(Text fqdn);
    static Ref<AnimatedBitmap2> createAnimatedBitmap(Text fqdn);
    static Ref<Object> createInstance(Text fqdn);
    static Ref<Texture> getTexture(Text fqdn);
    // Returns the sound with this linkage name, or null if there is none.
    static Ref<IRaraPakSound> getRaraPakSound(Text fqdn);
    static Ref<class Sound> getSound(Text fqdn);
    // Plays the sound with this linkage name. Returns null if it can't be played. Never throws an error.
    static Ref<SoundDefinition> playSoundSafely(Text soundFqdn);

    // Returns a text for the log that lists all packages. printLoadedPaksWithLinkages() also lists the items that they
    // export.
    static Text printLoadedPaks();
    static Text printLoadedPaksWithLinkages();

private:
    static Ref<RaraPak> packageOf(const Text& linkageName);
    static Ref<RaraPak> packageFor(const Text& linkageName, const char* missing, const char* end = "'");
};
