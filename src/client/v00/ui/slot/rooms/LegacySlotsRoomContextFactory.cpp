#include "v00/ui/slot/rooms/LegacySlotsRoomContextFactory.h"

#include "OrvixEnvironment.h"
#include "data/lobby/Room.h"
#include "platform/log/Log.h"
#include "services/rpc/OrvixDtoLibrary_SlotsLegacy.h"
#include "v00/ui/slot/SlotRoomContextBase.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomManagerBase.h"
#include "v00/ui/slot/bonusGames/BonusGameComponentHolder.h"
#include "v00/ui/slot/bonusGames/BonusGameHandler.h"
#include "v00/ui/slot/bonusGames/BonusGameModels.h"
#include "v00/ui/slot/flow/FreeSpinsHandler_NonFreeSpinsSlot.h"
#include "v00/ui/slot/flow/IFreeSpinsHandler.h"
#include "v00/ui/slot/flow/IRegularSpinHandler.h"
#include "v00/ui/slot/reels/MainSlotGame.h"
#include "v00/ui/slot/rooms/LegacyMachineParts.h"
#include "v00/ui/slot/rooms/SlotsRoomContextFactory.h"
#include "v00/ui/slot/rooms/harvale/HarvaleBonusGames.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"
#include "v00/ui/slot/rooms/shared/AlternatingSoundManager.h"
#include "v00/ui/slot/rooms/shared/MachineFreeSpinsHandler.h"
#include "v00/ui/slot/rooms/shared/MachineRegularSpinHandler.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"
#include "v00/ui/slot/sound/MechanicSoundManager.h"

#include <deque>

static constinit Log logger(OrvantaLegacyRoomsHelper::record);

// The number of the error that says that a class is not in this build.
static constexpr int kNoSuchDefinition = 1065;

namespace {

enum Kind { Video, Classic };

// Machines whose rooms hold the same objects.
struct Series {
    Kind kind;
    // A letter for each object, in their order. Named for the machine: R the regular spin handler, F the free-spins
    // handler, S the sound manager, M "MainSlotGame" or E "ReelsManager" for its reels, O the room's manager. Shared by
    // classic machines: f and s. A + is the next of `extras`.
    std::string_view beans;
    std::string_view keys;
    const Class& (*extras[8])();
};

// clang-format off
constexpr Series kOlder[] = {
    {Video, "RFSMO",
        "Africa2 Aladdin Amazon Amber America Arctic Asia2 Aztec Beach BigSeven Bison Bollywood Calamity "
        "Carnival2 Cars2 Cash Cruise Desert Dogs2 Dolphins DoubleWheel Egypt Emoji Fairies2 Fruits Gorillas "
        "HiddenTigers Horses Ice Irish Jewelry Julius Kaching Kingdoms Liberty Lightning Lotus Maneki Master "
        "Muertos NYC2 Oasis Ocean Palms Panda Paris Pharaoh Pirate PLM Quest Rapid Samurai Space SpacePortrait "
        "Spooky SuperFruit SwimPLM Telenovela Tiger Totem Tree TripleWildGS Turkey Turtles Unicorn Vikings "
        "WildWest Witches Wolves Xmas Zeus"},
    {Classic, "RSMO",
        "Bell BlackNeon Bling Clover DiamondX DoubleDice DoublePays DoubleSeven Dragons Easter Emoji3RM "
        "FeverWheel FiveXPays Football Freedom Fucai GoldenLion Hearts Lightning3RM LockingWild LuckyDice "
        "Muertos3RM MultiplierLine NudgingWild Peacock Replay Rock Shamrock Streak TriplePays TripleWild2 "
        "Tropical Wheel3RM Xmas3RM"},
    {Video, "RFSEO",
        "BigGorilla CherryFreeSpins Cleopatra Cosmic DiamondStrike Gringo Hot Immortal Indiana Zozivoz Mexican "
        "Moon PandaDeluxe Presidents Quatro Tiki ZeusIII"},
    {Classic, "RSEO",
        "Blast3RM Emerald NiceSeven Presidents3RM Stars SuperDiamond Sweet TenNudge Twin"},
    {Classic, "RfsMO",
        "Caesar Cash3RM Chili FiftyXPays Flaming HundredXPays Jewelry3RM TwentyNudge TwentyXPays"},
    {Classic, "RfsEO",
        "CoolFive Fireworks PinkRara ThunderThirty TwoHundred"},
    {Classic, "RfSMO",
        "Cherries Rainbow Rainbow3RM TenXPays"},
    {Classic, "RfSEO",
        "AsianEight CoolThree DoubleCash"},
    {Video, "FRSMO", "Blast"},
    {Classic, "RsfMO", "TripleWild"},
    {Video, "RFS+MO", "Candy", {CandyRespinsTasksMediator::record}},
    {Video, "RFS+O", "Circus", {MainSlotGame::record}},
    {Video, "RFS+M++O", "Funky", {FunkyRespinsBoard::record, FunkyIdleSymbolManager::record, FunkyBlockerBoard::record}},
    {Video, "RFSMO++", "Jungle", {JungleRoomSignals::record, FreeSpinsVineView::record}},
    {Video, "RFSMO++++++++", "Harvale",
        {BonusGameComponentHolder::record, BonusGameHandler::record, JacksOrBetterMediatorHarvale::record,
            JacksOrBetteGamePm::record, JacksOrBetterGameCommand::record, DoubleOrNothingGamePm::record,
            DoubleOrNothingGameCommand::record, DoubleOrNothingGameMediatorHarvale::record}},
};

// The modules add these to the catalogue; one that a script brings takes its place.
constexpr Series kOfModules[] = {
    {Video, "RFSEO",
        "BuddyBase Devil Oz AztecDeluxe Bugz Winter NascarHotWheel NascarGlory NascarThunderSpeed GiantGem"},
    {Classic, "RfsEO",
        "Burning Eighties3RM Unicorn3RM SimpleFruit Dynamite DollarDeluxe NascarTwentyNudge DollarFruit"},
};

// clang-format on

struct OlderMachine {
    Text key;
    const Series* series;
    MachineSpec spec;
    std::vector<const Class*> beans;
    const Class* context = nullptr;
};

class OlderRoomContext : public SlotRoomContextBase {
public:
    explicit OlderRoomContext(const OlderMachine& machine) : _machine(machine) {}
    void visitReferences(ReferenceVisitor& visitor) override { SlotRoomContextBase::visitReferences(visitor); }

protected:
    void createContextBeans() override
    {
        SlotRoomContextBase::createContextBeans();
        for (size_t i = 0; i < _machine.beans.size(); ++i)
            addContextClass(_machine.beans[i]->ref(), _machine.series->beans[i] == 'O' ? "roomManager" : nullptr);
    }
    bool isFullSpin() override { return _machine.key == "Funky" || SlotRoomContextBase::isFullSpin(); }

private:
    const OlderMachine& _machine;
};

} // namespace

MachineSpec usualVideoMachine(const char* key)
{
    auto machine = MachineSpec::named("Gladiator");
    machine.key = key;
    machine.sharesArt = true;
    machine.symbols = MachineSpec::named("Buffalo").symbols;
    machine.maskMargin = 0;
    machine.firstSpecialReel = 1;
    machine.freeSpins = MachineSpec::FreeSpins{};
    machine.sequenceNames = {nullptr, nullptr, nullptr};
    machine.hooks = {};
    return machine;
}

static MachineSpec usualClassicMachine(const char* key, bool playsFreeSpins)
{
    return {.key = key,
        .sharesArt = true,
        .symbols = {{"H1"}, {"H2"}, {"H3"}, {"M1"}, {"M2"}, {"L1"}, {"L2"}, {"L3"}, {"W1", "Wild"}, {"X", "Empty"},
            {"SMB", "MatchBoosterReelSymbol", false}},
        .playsFreeSpins = playsFreeSpins};
}

template <class OfVideo, class OfClassic>
static const Class& classOf(const OlderMachine& machine, const Text& package, const char* kind)
{
    Text name = kind + machine.key;
    if (machine.spec.isVideo)
        return Class::ofRow<OfVideo>(package, name, machine.spec);
    if constexpr (!std::is_void_v<OfClassic>)
        return Class::ofRow<OfClassic>(package, name, machine.spec);
    throw Error("a classic machine has no class " + name);
}

static void defineClasses(OlderMachine& machine)
{
    Text package = "com.orvanta.client.v00.ui.slot.rooms." + machine.key.toLower();
    auto* extra = machine.series->extras;
    auto classFor = [&](char letter) -> const Class& {
        switch (letter) {
        case 'R': return classOf<VideoSpinHandler, MechanicSpinHandler>(machine, package, "RegularSpinHandler");
        case 'F': return classOf<VideoFreeSpinsHandler, void>(machine, package, "FreeSpinsHandler");
        case 'S': return classOf<AlternatingSoundManager, MechanicSoundManager>(machine, package, "SoundManager");
        case 'M': return classOf<VideoReelsManager, MechanicReelsManager>(machine, package, "MainSlotGame");
        case 'E': return classOf<VideoReelsManager, MechanicReelsManager>(machine, package, "ReelsManager");
        case 'O': return classOf<VideoRoomManager, MechanicRoomManager>(machine, package, "SlotRoomManager");
        case 'f': return FreeSpinsHandler_NonFreeSpinsSlot::record();
        case 's': return SoundManager_GenericMechanicNoFreeSpins::record();
        default: return (*extra++)();
        }
    };
    for (char letter : machine.series->beans)
        machine.beans.push_back(&classFor(letter));
    machine.context = &Class::ofRow<OlderRoomContext>(package, "SlotRoomContext" + machine.key, machine);
}

using OlderMachines = std::deque<OlderMachine>;

static const OlderMachines& define(std::span<const Series> table)
{
    auto& all = *new OlderMachines;
    for (auto& series : table)
        for (auto& key : Text(series.keys).split(" ")) {
            auto& machine = all.emplace_back(OlderMachine{key, &series});
            machine.spec = series.kind == Video
                ? usualVideoMachine(machine.key.chars())
                : usualClassicMachine(machine.key.chars(), series.beans.find('f') != series.beans.npos);
            defineClasses(machine);
        }
    return all;
}

LegacySlotsRoomContextFactory::LegacySlotsRoomContextFactory()
{
    [[maybe_unused]] static auto& ofModules = define(kOfModules);
#ifdef WITHOUT_OLDER_MACHINES
    throw Error("This build has no older machines", kNoSuchDefinition);
#endif
    static auto& older = define(kOlder);
    for (auto& machine : older)
        _contextByName->set(machine.key, machine.context->ref());
    _contextByName->set("RoyalTen", _contextByName->get("TenXPays"));
}

void OrvantaLegacyRoomsHelper::helpMeOut(Ref<SlotsRoomContextFactory> slotsRoomContextFactory)
{
    try {
        OrvixDtoLibrary_SlotsLegacy::init();
        slotsRoomContextFactory->addRooms(make<LegacySlotsRoomContextFactory>()->contextByName());
    } catch (const Error& error) {
        if (error.id() != kNoSuchDefinition || OrvixEnvironment::current != OrvixEnvironment::LocalDev)
            throw;
        logger.info("Legacy support is turned off");
    }
}

Text openMachineArtPrefix() { return machineArtPrefix(SlotRoomManager::instance->room()); }

Text machineArtPrefix(Ref<Room> room)
{
    auto machine = as<MachineRoomManager>(SlotRoomManager::instance);
    return "com.orvanta." + (machine && machine->spec().sharesArt ? room->assetName : room->serviceName).toLower()
        + ".";
}
