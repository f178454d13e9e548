/*
 * Works out how a room is shown: its orientation, and the package and clip of its logo. The logo's
 * shape selects a row in one table, which supplies the file suffix and the linkage prefix; the
 * room's assetName and serviceName complete them. Creating a logo requires its package to be
 * loaded already, while the loader task takes care of that itself.
 */
#include "data/lobby/Room.h"

#include "GameProperties.h"
#include "Platform.h"
#include "com/kelvark/CoreUtils.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "data/lobby/RoomSymbolMediaLoaderTask.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"

static constinit Log logger(Room::record);

Text RoomType::skinDirectory() const
{
    // The ordinal is the index, so the order must match the constants of RoomType.
    static constexpr const char* kDirectories[] = {
        "slot-skins", "roulette-skins", "blackjack-skins", "videopoker-skins", "baccarat-skins"};
    return kDirectories[ordinal()];
}

// ---- The shapes of logos ----

static constexpr struct {
    const char *packageSuffix, *linkagePrefix, *roomLoaderSuffix, *lobbyListSuffix;
} kSymbols[] = {
    {"-narrow.starpak", "com.orvanta.rooms.NarrowRoomLogo_", "_Narrow", "_Narrow"},
    {"-arcade.starpak", "com.orvanta.rooms.ArcadeRoomLogo_", "_Arcade", "_Arcade"},
    {"-narrow.starpak", "com.orvanta.rooms.NarrowRoomLogo_", "_Narrow", "_Narrow"},
    {"-casino.starpak", "com.orvanta.rooms.CasinoRoomLogo_", "_Casino", "_Casino"},
    {"-square.starpak", "com.orvanta.rooms.SquareRoomLogo_", "_Square", "_Square"},
    {"-terminal.starpak", "com.orvanta.rooms.TerminalRoomLogo_", "_Terminal", "_Terminal"},
    {"-terminal.starpak", "com.orvanta.rooms.TerminalRoomLogo_", "_Terminal", "_Terminal_Mechanic"},
};

Ref<RoomSymbolType> RoomSymbolType::fromName(Text name)
{
    if (auto type = firstIn(constantsOf<RoomSymbolType>(), [&](auto& known) { return known.name() == name; }))
        return type;
    throw Error("Unknown RoomSymbolType. name=: " + name);
}

Text RoomSymbolType::roomLoaderFqdnSuffix() const { return kSymbols[ordinal()].roomLoaderSuffix; }
Text RoomSymbolType::lobbyListFeatureSuffix() const { return kSymbols[ordinal()].lobbyListSuffix; }

// ---- Room ----

Room::Room() : version(Text::of(CoreUtils::getTimer2())) {}

Ref<OrvixRPCObject> Room::fromJSONObject(Ref<JSONObject> jsonObject)
{
    // The fields must be read first, since the check below looks at the received name.
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    auto name = assetName.orEmpty();
    // The name becomes part of a path in getRoomSymbolPakName, so separators, colons and ".." are
    // refused. "../fox" would otherwise lead out of the symbols folder.
    if (name.find_first_of("/\\:") != name.npos || name.find("..") != name.npos) {
        logger.error("The asset name of room '{0}' can't be used as a folder name: {1}", uniqueName, assetName);
        assetName = "";
    }
    return this;
}

Ref<StageOrientation> Room::getDeviceOrientationByClientType() const
{
    if (Platform::current->isCanvasOrWindows())
        return StageOrientation::Landscape;
    return mobileDeviceOrientation ? mobileDeviceOrientation : GameProperties::getNativeDeviceOrientation();
}

bool Room::isDisplayOrientationSameAsDeviceNative() const
{
    // On phones and tablets, this is true for a room without its own orientation, which falls back
    // to the native one.
    return getDeviceOrientationByClientType() == GameProperties::getNativeDeviceOrientation();
}

Text Room::getRoomSymbolFqdn(Ref<RoomSymbolType> type) const
{
    // A null type has no table row. Only getRoomSymbolPakName accepts it, for the wide logo.
    if (!type)
        throw Error("Unknown room symbol type: null");
    return kSymbols[type->ordinal()].linkagePrefix + serviceName;
}

Text Room::getRoomSymbolPakName(Ref<RoomSymbolType> type) const
{
    // For the assetName "RedFox" and the type Square, the result ends in
    // "redfox/symbol-redfox-square.starpak".
    Text folder = Text(assetName.orEmpty()).toLower();
    return "gpu/core/lobby/rooms/symbols/" + folder + "/symbol-" + folder
        + (type ? kSymbols[type->ordinal()].packageSuffix : "-wide.starpak");
}

Ref<RaraClip> Room::createRoomSymbolBySymbolType(Ref<RoomSymbolType> type, Text pakName)
{
    // A hook can supply the clip instead, and then no package is needed.
    if (auto replaced = notifyAspect<"Room.createRoomSymbolBySymbolType", Ref<RaraClip>>(this, type))
        return *replaced;
    if (pakName.isNull())
        pakName = getRoomSymbolPakName(type);
    auto pak = RaraPakLibrary::getLibrary(pakName);
    if (!pak) {
        logger.error("Can't create library for pak name: {0}", pakName);
        return nullptr;
    }

    // The general linkage name takes precedence; the name built from the type and serviceName is
    // only tried if the package lacks it.
    Text linkage = "RoomSymbols_RoomSymbol";
    if (!pak->containsLinkageItem(linkage))
        linkage = getRoomSymbolFqdn(type);
    if (!pak->containsLinkageItem(linkage)) {
        logger.error("Can't find room symbol for Room '{0}'", uniqueName);
        return nullptr;
    }
    logger.debug("Room '{0}' , creating room symbol from fqdn: {1}", uniqueName, linkage);
    return pak->createRaraClipInstance(linkage);
}

Ref<RoomSymbolMediaLoaderTask> Room::getRoomSymbolMediaLoaderTask(Ref<Container> parent, Ref<RoomSymbolType> type)
{
    return make<RoomSymbolMediaLoaderTask>(Ref(this), type, parent);
}
