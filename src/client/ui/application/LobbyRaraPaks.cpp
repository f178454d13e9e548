/*
 * Keeps a list of package names without duplicates and unregisters all of them from RaraPakLibrary
 * in one go. The list is created on first use, and again after disposeMedia() has dropped it.
 */
#include "ui/application/LobbyRaraPaks.h"

#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"

static constinit Log logger(LobbyRaraPaks::record);

Ref<List<Text>> LobbyRaraPaks::pakNames()
{
    if (!_pakNames)
        _pakNames = make<List<Text>>();
    return _pakNames;
}

void LobbyRaraPaks::add(Text pakName)
{
    if (pakNames()->contains(pakName))
        return;
    logger.debug("Adding Lobby RaraPak: {0}", pakName);
    pakNames()->push(pakName);
}

void LobbyRaraPaks::remove(Text pakName)
{
    // This only forgets the name. The package stays registered, and disposeMedia() will no longer
    // unload it.
    if (pakNames()->remove(pakName))
        logger.debug("Removing Lobby RaraPak: {0}", pakName);
}

void LobbyRaraPaks::disposeMedia()
{
    auto all = pakNames();
    // Must come first, because a listener that hears of an unloaded package may add packages for the next lobby.
    _pakNames = nullptr;
    Text text = Text("The following ") + all->size() + " Lobby RaraPaks will be disposed:";
    for (Text name : all)
        text += "\n    " + name;
    logger.debug("{0}", text);
    for (Text name : all) {
        logger.debug("Disposing Lobby pak: {0}", name);
        RaraPakLibrary::unregisterLibrary(name);
    }
}
