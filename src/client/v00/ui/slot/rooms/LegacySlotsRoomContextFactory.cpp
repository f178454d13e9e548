/*
 * Turns tables of machine names into classes while the program runs. A row has a kind, a list of
 * functions and a string of keys. For each key, define() fills a specification, calls the row's
 * functions with it to get the classes of the room's objects, and maps the key to a context class.
 * When such a context creates its beans, it adds those classes in the order of the row. The
 * factory copies the resulting map for its callers, and the helper hands it to the catalogue.
 * Tables and machines are never freed, because contexts refer to them.
 */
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

// Makes the machine's own class of a kind, such as "ReelsManager".
template <class OfVideo, class OfClassic = OfVideo>
static const Class& ownClass(const MachineSpec& machine, const char* kind)
{
    // The kind comes first: for a machine whose name() is "Candy", the kind "ReelsManager" gives
    // "ReelsManagerCandy".
    Text name = kind + machine.name();
    return machine.isVideo ? Class::ofRow<OfVideo>(machine.package(), name, machine)
                           : Class::ofRow<OfClassic>(machine.package(), name, machine);
}

// ---- The objects of a machine's room: each function returns or makes the class of one ----

using Part = const Class& (*)(const MachineSpec& machine);

static const Class& spinHandler(const MachineSpec& machine)
{
    return ownClass<VideoSpinHandler, MechanicSpinHandler>(machine, "RegularSpinHandler");
}

static const Class& freeSpins(const MachineSpec& machine)
{
    // Only video machines get a class of their own here. Classic rows that list this part all
    // receive the same class, whatever the machine is.
    return machine.isVideo ? ownClass<VideoFreeSpinsHandler>(machine, "FreeSpinsHandler")
                           : FreeSpinsHandler_NonFreeSpinsSlot::record();
}

static const Class& sounds(const MachineSpec& machine)
{
    return ownClass<AlternatingSoundManager, MechanicSoundManager>(machine, "SoundManager");
}

static const Class& reels(const MachineSpec& machine)
{
    return ownClass<VideoReelsManager, MechanicReelsManager>(machine, "ReelsManager");
}

static const Class& mainSlotGame(const MachineSpec& machine)
{
    // Has the same base classes as reels(), so a row's choice between the two changes just the
    // name of the class, such as "MainSlotGameTiger" instead of "ReelsManagerTiger".
    return ownClass<VideoReelsManager, MechanicReelsManager>(machine, "MainSlotGame");
}

static const Class& roomManager(const MachineSpec& machine)
{
    return ownClass<VideoRoomManager, MechanicRoomManager>(machine, "SlotRoomManager");
}

// A class that isn't named for the machine.
template <class T> static const Class& shared(const MachineSpec&) { return T::record(); }
// Ignores the machine, so all rows that list it share one class of sounds, unlike those with the
// part sounds.
static constexpr Part sharedSounds = shared<SoundManager_GenericMechanicNoFreeSpins>;

// ---- The machines ----

namespace {

// Selects the specification in define(). The functions for the parts don't see this value; they
// look at isVideo in the finished specification.
enum Kind { Video, Classic };

// Machines whose rooms hold the same objects, in the same order.
struct Series {
    // The order of the parts matters, because the room's context adds their classes in just this
    // order. A machine that needs another order therefore has a row of its own, as Blast does.
    Kind kind;
    std::vector<Part> parts;
    const char* keys;
};

// clang-format off
const std::vector<Series>& olderMachines()
{
    // Allocated once and never deleted, because each OlderMachine keeps a reference to its row.
    // The keys are split at spaces and the compiler joins adjacent literals, so each line of keys
    // but the last of a row must end with a space. Otherwise two keys would merge into one.
    static const auto& all = *new std::vector<Series>{
        {Video, {spinHandler, freeSpins, sounds, mainSlotGame, roomManager},
            "Africa2 Aladdin Amazon Amber America Arctic Asia2 Aztec Beach BigSeven Bison Bollywood Calamity "
            "Carnival2 Cars2 Cash Cruise Desert Dogs2 Dolphins DoubleWheel Egypt Emoji Fairies2 Fruits Gorillas "
            "HiddenTigers Horses Ice Irish Jewelry Julius Kaching Kingdoms Liberty Lightning Lotus Maneki Master "
            "Muertos NYC2 Oasis Ocean Palms Panda Paris Pharaoh Pirate PLM Quest Rapid Samurai Space SpacePortrait "
            "Spooky SuperFruit SwimPLM Telenovela Tiger Totem Tree TripleWildGS Turkey Turtles Unicorn Vikings "
            "WildWest Witches Wolves Xmas Zeus"},
        {Classic, {spinHandler, sounds, mainSlotGame, roomManager},
            "Bell BlackNeon Bling Clover DiamondX DoubleDice DoublePays DoubleSeven Dragons Easter Emoji3RM "
            "FeverWheel FiveXPays Football Freedom Fucai GoldenLion Hearts Lightning3RM LockingWild LuckyDice "
            "Muertos3RM MultiplierLine NudgingWild Peacock Replay Rock Shamrock Streak TriplePays TripleWild2 "
            "Tropical Wheel3RM Xmas3RM"},
        {Video, {spinHandler, freeSpins, sounds, reels, roomManager},
            "BigGorilla CherryFreeSpins Cleopatra Cosmic DiamondStrike Gringo Hot Immortal Indiana Zozivoz Mexican "
            "Moon PandaDeluxe Presidents Quatro Tiki ZeusIII"},
        {Classic, {spinHandler, sounds, reels, roomManager},
            "Blast3RM Emerald NiceSeven Presidents3RM Stars SuperDiamond Sweet TenNudge Twin"},
        {Classic, {spinHandler, freeSpins, sharedSounds, mainSlotGame, roomManager},
            "Caesar Cash3RM Chili FiftyXPays Flaming HundredXPays Jewelry3RM TwentyNudge TwentyXPays"},
        {Classic, {spinHandler, freeSpins, sharedSounds, reels, roomManager},
            "CoolFive Fireworks PinkRara ThunderThirty TwoHundred"},
        {Classic, {spinHandler, freeSpins, sounds, mainSlotGame, roomManager},
            "Cherries Rainbow Rainbow3RM TenXPays"},
        {Classic, {spinHandler, freeSpins, sounds, reels, roomManager},
            "AsianEight CoolThree DoubleCash"},
        {Video, {freeSpins, spinHandler, sounds, mainSlotGame, roomManager}, "Blast"},
        {Classic, {spinHandler, sharedSounds, freeSpins, mainSlotGame, roomManager}, "TripleWild"},
        {Video, {spinHandler, freeSpins, sounds, shared<CandyRespinsTasksMediator>, mainSlotGame, roomManager},
            "Candy"},
        {Video, {spinHandler, freeSpins, sounds, shared<MainSlotGame>, roomManager}, "Circus"},
        {Video, {spinHandler, freeSpins, sounds, shared<FunkyRespinsBoard>, mainSlotGame,
            shared<FunkyIdleSymbolManager>, shared<FunkyBlockerBoard>, roomManager}, "Funky"},
        {Video, {spinHandler, freeSpins, sounds, mainSlotGame, roomManager, shared<JungleRoomSignals>,
            shared<FreeSpinsVineView>}, "Jungle"},
        {Video, {spinHandler, freeSpins, sounds, mainSlotGame, roomManager, shared<BonusGameComponentHolder>,
            shared<BonusGameHandler>, shared<JacksOrBetterMediatorHarvale>, shared<JacksOrBetteGamePm>,
            shared<JacksOrBetterGameCommand>, shared<DoubleOrNothingGamePm>, shared<DoubleOrNothingGameCommand>,
            shared<DoubleOrNothingGameMediatorHarvale>}, "Harvale"},
    };
    return all;
}

// The modules add these to the catalogue, unless a script brings a machine of that name.
const std::vector<Series>& machinesOfModules()
{
    // Follows the same rules as the table above, including the space at the end of a line of keys
    // that goes on.
    static const auto& all = *new std::vector<Series>{
        {Video, {spinHandler, freeSpins, sounds, reels, roomManager},
            "BuddyBase Devil Oz AztecDeluxe Bugz Winter NascarHotWheel NascarGlory NascarThunderSpeed GiantGem"},
        {Classic, {spinHandler, freeSpins, sharedSounds, reels, roomManager},
            "Burning Eighties3RM Unicorn3RM SimpleFruit Dynamite DollarDeluxe NascarTwentyNudge DollarFruit"},
    };
    return all;
}

// clang-format on

struct OlderMachine {
    // Declared first because define() initializes a machine with just its key and its row, in this
    // order. The specification and the classes are filled in afterwards.
    Text key;
    const Series& series;
    MachineSpec spec;
    // The classes of the parts.
    std::vector<const Class*> classes = {};
};

// Serves all machines of the tables: what differs between them comes from the machine, which is
// held by reference and must outlive every context. define() ensures this by keeping the machines
// in a container that is never deleted.
class OlderRoomContext : public SlotRoomContextBase {
public:
    explicit OlderRoomContext(const OlderMachine& machine) : _machine(machine) {}
    void visitReferences(ReferenceVisitor& visitor) override { SlotRoomContextBase::visitReferences(visitor); }

protected:
    void createContextBeans() override
    {
        SlotRoomContextBase::createContextBeans();
        // The class at an index was made by the part at the same index, so the two lists must stay
        // parallel. Comparing the part with the function roomManager finds the one class that is
        // registered under a name; the others get none.
        for (size_t i = 0; i < _machine.classes.size(); ++i)
            addContextClass(
                _machine.classes[i]->ref(), _machine.series.parts[i] == roomManager ? "roomManager" : nullptr);
    }
    // For Funky the answer is true without asking the base class.
    bool isFullSpin() override { return _machine.key == "Funky" || SlotRoomContextBase::isFullSpin(); }

private:
    const OlderMachine& _machine;
};

} // namespace

// Starts with a copy of Gladiator's whole specification, so every field that isn't overwritten
// here keeps Gladiator's value. Whoever gives Gladiator something new and special must also reset
// it here, or all older video machines inherit it. The symbols are Buffalo's, so changes to those
// arrive here too.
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

static MachineSpec usualClassicMachine(const char* key)
{
    // Fields that aren't named keep the defaults of MachineSpec. The named ones must stay in the
    // order in which the struct declares them, as C++ demands for designated initializers.
    return {.key = key,
        .sharesArt = true,
        .symbols = {{"H1"}, {"H2"}, {"H3"}, {"M1"}, {"M2"}, {"L1"}, {"L2"}, {"L3"}, {"W1", "Wild"}, {"X", "Empty"},
            {"SMB", "MatchBoosterReelSymbol", false}}};
}

// Makes the classes of the machines, and returns those of their rooms' contexts by key.
static Ref<Map<Text, Ref<Object>>> define(const std::vector<Series>& table)
{
    // A deque doesn't move its elements when it grows at the end, so references to earlier
    // machines stay valid; a vector could move them. Both tables put their machines into this one
    // container.
    static auto& all = *new std::deque<OlderMachine>;
    auto contexts = make<Map<Text, Ref<Object>>>();
    for (auto& series : table)
        for (auto& key : Text(series.keys).split(" ")) {
            auto& machine = all.emplace_back(OlderMachine{key, series});
            // Takes the characters from the stored key, which lasts as long as the machine, and
            // not from the loop's variable.
            auto* name = machine.key.chars();
            // The specification must be complete before the loop below, because the parts read it
            // to choose base classes and names. They get the stored specification, not a local
            // copy.
            machine.spec = series.kind == Video ? usualVideoMachine(name) : usualClassicMachine(name);
            for (auto part : series.parts)
                machine.classes.push_back(&part(machine.spec));
            // The key "Candy" leads to a class named "SlotRoomContextCandy". The class receives
            // the machine itself, from which its contexts take their parts.
            contexts->set(
                key, Class::ofRow<OlderRoomContext>(machine.spec.package(), "SlotRoomContext" + key, machine).ref());
        }
    return contexts;
}

LegacySlotsRoomContextFactory::LegacySlotsRoomContextFactory()
{
    // Comes before the throw below, so a build without the older machines still makes the classes
    // for the modules. Being static, it does so once, however often a factory is created.
    [[maybe_unused]] static auto& ofModules = *new Ref(define(machinesOfModules()));
#ifdef WITHOUT_OLDER_MACHINES
    throw Error("This build has no older machines", kNoSuchDefinition);
#endif
    // The classes are made once, but each factory gets a map of its own, so changes to one map
    // don't reach the next factory.
    static auto& older = *new Ref(define(olderMachines()));
    for (auto [key, context] : older)
        _contextByName->set(key, context);
    // An alias: both keys lead to the same class, so a room with this key has the specification
    // and parts of TenXPays. It must follow the loop, which sets the entry that is read here.
    _contextByName->set("RoyalTen", _contextByName->get("TenXPays"));
}

void OrvantaLegacyRoomsHelper::helpMeOut(Ref<SlotsRoomContextFactory> slotsRoomContextFactory)
{
    try {
        OrvixDtoLibrary_SlotsLegacy::init();
        slotsRoomContextFactory->addRooms(make<LegacySlotsRoomContextFactory>()->contextByName());
    } catch (const Error& error) {
        // Both conditions must hold for the start to go on: the error must be the one for the
        // missing machines, and the environment must be LocalDev. Any other error is passed on,
        // even there.
        if (error.id() != kNoSuchDefinition || OrvixEnvironment::current != OrvixEnvironment::LocalDev)
            throw;
        logger.info("Legacy support is turned off");
    }
}

Text openMachineArtPrefix() { return machineArtPrefix(SlotRoomManager::instance->room()); }

Text machineArtPrefix(Ref<Room> room)
{
    // The decision depends on the manager of the open room, not on the room that is passed. If
    // that manager isn't a MachineRoomManager, or its machine doesn't share art, the service name
    // is used. A shared asset name "Fish" gives "com.orvanta.fish.".
    auto machine = as<MachineRoomManager>(SlotRoomManager::instance);
    return "com.orvanta." + (machine && machine->spec().sharesArt ? room->assetName : room->serviceName).toLower()
        + ".";
}
