#pragma once

#include "starpak/definition/RaraPak.h"

// All packages in memory. Screens make their clips, images, sounds and scripts here by linkage name, whichever package
// exports it; of two that export one name, the package that was registered last gives it.
class RaraPakLibrary : public Object {
    CLASS()
public:
    static void init();
    static void registerLibrary(Ref<RaraPak> newLibrary);
    // A name that is not registered is passed over.
    static void unregisterLibrary(Text libraryName);
    static void disposeLibraryMedia(Text libraryName);
    // Afterwards it is empty, whatever fails on the way.
    static void clearLibrary();
    // False when there is no such package, or the new name is another one's.
    static bool renameLibrary(Text oldName, Text newName);
    // After script classes were added to a registered package.
    static void rebuildLinkageMap();

    static Ref<RaraPak> getLibrary(Text name);
    static bool containsLibrary(Text name) { return bool(getLibrary(name)); }
    static Ref<List<Text>> getAllLibraryNames();
    PROPERTY static Ref<List<Ref<RaraPak>>> allPaks();
    PROPERTY static Ref<List<Text>> allPaksNames();
    static Ref<RaraPakMediaState> getLibraryMediaState(Text name);
    // A package's media go with those of the last package that uses them,
    static void markExternalPakUsage(Text externalPak, Text usingPak);
    // unless somebody has asked for them by name: the lobby's symbols stay when a popup with some of them has closed.
    static void markWanted(Text pakName);
    // With packages whose pictures are not stored the way they were asked for.
    PROPERTY static Ref<Signal<Ref<RaraPak>>> pakImageFormatsMismatchSignal();

    // ---- By linkage name. What makes or fetches a thing raises a LinkageItemNotFoundError when there is none ----

    static bool hasLinkage(Text linkageName) { return bool(packageOf(linkageName)); }
    static bool containsLinkage(Text fqdn) { return hasLinkage(fqdn); }
    // Null when there is none.
    static Ref<LinkageItem> getDefinition(Text fqdn);
    static Ref<RaraClip> createRaraClip(Text fqdn);
    static Ref<AnimatedBitmap2> createAnimatedBitmap(Text fqdn);
    static Ref<Object> createInstance(Text fqdn);
    static Ref<Texture> getTexture(Text fqdn);
    // Null when there is none.
    static Ref<IRaraPakSound> getRaraPakSound(Text fqdn);
    static Ref<class Sound> getSound(Text fqdn);
    // Null when it can't be played; never an error.
    static Ref<SoundDefinition> playSoundSafely(Text soundFqdn);

    // For the log.
    static Text printLoadedPaks();
    static Text printLoadedPaksWithLinkages();

private:
    static Ref<RaraPak> packageOf(const Text& linkageName);
    static Ref<RaraPak> packageFor(const Text& linkageName, const char* missing, const char* end = "'");
};
