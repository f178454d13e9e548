/*
 * Resolves what clips refer to indirectly: clips of other packages by path and linkage name, and
 * the contents of buttons by id. An external clip is looked up anew at each creation, so the other
 * package must be in the library by then. Button items are looked up once and stored in their
 * place objects.
 */
#include "starpak/definition/starclip/PlacedDefinitions.h"

#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/ui/RaraClip.h"

Text ExternalRaraClipDefinition::getResourcePath()
{
    return EmbeddedRaraPakDefinition::registeredName(pak()->name(), resourcePath);
}

Ref<RaraClip> ExternalRaraClipDefinition::createRaraClip(bool performInit, Ref<RaraPak> sourcePak)
{
    Ref<LinkageItem> item;
    if (resourcePath == "*") {
        item = RaraPakLibrary::getDefinition(externalLinkageName);
        if (!item)
            throw Error("Linkage " + externalLinkageName + " not found, source: " + sourcePak->name());
    } else {
        auto package = RaraPakLibrary::getLibrary(getResourcePath());
        if (!package)
            throw Error("The package " + resourcePath + " of the clip " + externalLinkageName
                + " is not loaded, source: " + sourcePak->name());
        item = package->getLinkageItem(externalLinkageName);
        if (!item)
            throw Error(
                "Linkage " + externalLinkageName + " not found in " + resourcePath + ", source: " + sourcePak->name());
    }
    // The linkage can belong to something else, such as a picture. The cast then gives null.
    auto definition = as<RaraClipDefinition>(item);
    if (!definition)
        throw Error("Linkage " + externalLinkageName + " is not a clip, source: " + sourcePak->name());
    auto clip = make<RaraClip>();
    // The clip gets the package of the definition that was found, not `sourcePak`.
    clip->constructRaraClip(definition->pak(), definition, performInit);
    return clip;
}

Text EmbeddedRaraPakDefinition::registeredName(Text outerPak, Text path)
{
    return path.startsWith(kPrefix) ? outerPak + "/" + path : path;
}

void SimpleButtonDefinition::initModel(Ref<Map<int, Ref<IRaraPakMediaDefinition>>> definitionsById)
{
    for (auto& places : {up, over, down, hitTest})
        for (auto place : places)
            place->objectDefinition = definitionsById->get(place->objectDefinitionId);
}

void SimpleButtonDefinition::destroy()
{
    // Goes through pointers, because the fields themselves must become null.
    for (auto places : {&up, &over, &down, &hitTest})
        *places = RaraClipPlaceObject::destroyList(*places);
}
