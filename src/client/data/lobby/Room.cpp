#include "data/lobby/Room.h"

#include "GameProperties.h"
#include "Platform.h"
#include "com/kelvark/CoreUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "data/lobby/RoomSymbolMediaLoaderTask.h"
#include "data/lobby/TableRooms.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"

static constinit Log logger(Room::record);

Text RoomType::skinDirectory() const
{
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
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    auto name = assetName.orEmpty();
    if (name.find_first_of("/\\:") != name.npos || name.find("..") != name.npos) {
        logger.error("The asset name of room '" + uniqueName + "' is not the name of a folder: " + assetName);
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
    return getDeviceOrientationByClientType() == GameProperties::getNativeDeviceOrientation();
}

Text Room::getRoomSymbolFqdn(Ref<RoomSymbolType> type) const
{
    if (!type)
        throw Error("Unknown room symbol type: null");
    return kSymbols[type->ordinal()].linkagePrefix + serviceName;
}

Text Room::getRoomSymbolPakName(Ref<RoomSymbolType> type) const
{
    Text folder = Text(assetName.orEmpty()).toLower();
    return "gpu/core/lobby/rooms/symbols/" + folder + "/symbol-" + folder
        + (type ? kSymbols[type->ordinal()].packageSuffix : "-wide.starpak");
}

Ref<RaraClip> Room::createRoomSymbolBySymbolType(Ref<RoomSymbolType> type, Text pakName)
{
    if (notifyAspect<"Room.createRoomSymbolBySymbolType">(this, type))
        return replacedResult<Ref<RaraClip>>();
    if (pakName.isNull())
        pakName = getRoomSymbolPakName(type);
    auto pak = RaraPakLibrary::getLibrary(pakName);
    if (!pak) {
        logger.error("Can't create library for pak name: " + pakName);
        return nullptr;
    }

    Text linkage = "RoomSymbols_RoomSymbol";
    if (!pak->containsLinkageItem(linkage))
        linkage = getRoomSymbolFqdn(type);
    if (!pak->containsLinkageItem(linkage)) {
        logger.error("Can't find room symbol for Room '" + uniqueName + "'");
        return nullptr;
    }
    logger.debug("Room '" + uniqueName + "' , creating room symbol from fqdn: " + linkage);
    return pak->createRaraClipInstance(linkage);
}

Ref<RoomSymbolMediaLoaderTask> Room::getRoomSymbolMediaLoaderTask(Ref<Container> parent, Ref<RoomSymbolType> type)
{
    return make<RoomSymbolMediaLoaderTask>(Ref(this), type, parent);
}

// ---- Tables ----

template <class Level> static Ref<Level> betLevelIn(const Ref<List<Ref<Level>>>& levels, double id)
{
    return firstIn(levels, [&](const Level& level) { return level.id == id; });
}

Ref<BaccaratRoomBetLevel> BaccaratRoomBetLevel::find(Ref<List<Ref<BaccaratRoomBetLevel>>> levels, double id)
{
    return betLevelIn(levels, id);
}

Ref<RouletteRoomBetLevel> RouletteRoomBetLevel::find(Ref<List<Ref<RouletteRoomBetLevel>>> levels, double id)
{
    return betLevelIn(levels, id);
}

Ref<BlackjackRoomBetLevel> BlackjackRoom::getBetLevel(double id) const { return betLevelIn(betLevels, id); }

// ---- Loading a logo ----

RoomSymbolMediaLoaderTask::RoomSymbolMediaLoaderTask(
    Ref<Room> room, Ref<RoomSymbolType> roomSymbolType, Ref<Container> parent)
    : _room(std::move(room)), _roomSymbolType(std::move(roomSymbolType)), _parent(std::move(parent))
{
}

Text RoomSymbolMediaLoaderTask::pakName() const { return _room->getRoomSymbolPakName(_roomSymbolType); }

void RoomSymbolMediaLoaderTask::executeImpl(Ref<ExecutionContext>)
{
    if (auto pak = RaraPakLibrary::getLibrary(pakName()); pak && pak->isInGpu())
        return showSymbol();

    auto placeholder = make<Container>();
    if (RaraPakLibrary::getLibraryMediaState("gpu/core/lobby/lobby-symbols.starpak") == RaraPakMediaState::InRAM)
        if (auto waiting = GuiUtils::createClipIfExists("com.orvanta.lobby.LobbyListLoadingEntry"))
            placeholder->addChild(waiting);
    if (_parent)
        GuiUtils::removeAllAndSet(_parent, placeholder);
    _parent = placeholder;

    _loadTask = make<RaraPakAvailabilityTask>(pakName(), AvailabilityLevel::GPU);
    _loadTask->getCompleteSignal()->addOnce({this, &RoomSymbolMediaLoaderTask::showSymbol});
    _loadTask->getErrorSignal()->addOnce({this, &RoomSymbolMediaLoaderTask::onLoadError});
    _loadTask->execute();
}

void RoomSymbolMediaLoaderTask::showSymbol()
{
    if (auto parent = std::exchange(_parent, nullptr))
        if (auto symbol = _room->createRoomSymbolBySymbolType(_roomSymbolType))
            GuiUtils::removeAllAndSet(parent, symbol);
    cancel();
    dispatchComplete();
}

void RoomSymbolMediaLoaderTask::onLoadError(Text failure)
{
    GuiUtils::removeAll(std::exchange(_parent, nullptr));
    cancel();
    dispatchError(failure);
}

void RoomSymbolMediaLoaderTask::cancel()
{
    if (auto task = std::exchange(_loadTask, nullptr))
        task->destroy();
}
