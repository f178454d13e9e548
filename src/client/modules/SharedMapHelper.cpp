/*
 * Binds dotted text names to getters, setters and functions that find their target class by name
 * when they run, not when they are registered. The team getters go through teamValue(), the
 * setters and the energy deduction through tellTeam(), and both start at team(), which throws
 * while there is no team. Registration itself therefore needs no team. The additions to energy and
 * gems take another path: they credit SlotRoomBuddyPm and then may launch a flying amount.
 */
#include "modules/SharedMapHelper.h"

#include "modules/ModuleClasses.h"
#include "pm/buddy/SlotRoomBuddyPm.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/SlotMachinePm.h"

using Arguments = Ref<Array>;

void SharedMapHelper::initSharedMap()
{
    registerBuddyTeam();
    registerOthers();
    registerChallenges();
}

// ---- The buddy team ----

// The names after "Mirtaz.", and the team's member if it has another name.
static constexpr struct {
    const char* name;
    // An entry with one string uses it for both: {"gems"} makes "Mirtaz.gems" read the member
    // gems, while {"teamId", "id"} makes "Mirtaz.teamId" read id.
    const char* member = name;
} kTeamValues[] = {{"coinsForOneDollar"}, {"currentLevelNumber", "challengeLevel"}, {"energy"}, {"gems"},
    {"introClipPakUrl"}, {"isBetPossibleByEnergy"}, {"seniorityCoinFactor"}, {"slotRoomId"}, {"teamId", "id"},
    {"teamName", "name"}, {"teamSeniorityCoinFactor", "seniorityCoinFactor"}, {"topBarPakUrl"}, {"bottomBarPakUrl"},
    {"totalBetList"}};

static Ref<Object> team()
{
    // Looked up again on each call and not kept, so a getter registered before the login finds the
    // team that exists when it is read.
    if (auto team = ModuleClasses::getStatic("BuddyTeam", "team").toObject())
        return team;
    throw Error("There is no buddy team: only the Mirtaz edition has one, once the player has logged in");
}

static void tellTeam(const char* operation, Value value) { team()->callReflected(operation, {&value, 1}); }

static Value teamValue(Text member)
{
    // A member can be a property or a method. Reading a method this way gives a Callable, which is
    // then called by its name without arguments, so the table needn't tell the two kinds apart.
    Value value = team()->getReflectedProperty(member);
    return value.as<Callable>() ? team()->callReflected(member, {}) : value;
}

// Adds the first argument to the team's energy or gems. If the second argument is a clip, the amount flies from there.
static void addToTeam(Arguments arguments, void (*credit)(int amount), const char* launcher, const char* launch)
{
    int amount = arguments->valueAt(0).toInt();
    // The credit comes first and doesn't depend on the launch: if the second argument is null, the
    // team still gets the amount.
    credit(amount);
    if (Value source = arguments->valueAt(1); !source.isNull())
        ModuleClasses::callStatic(launcher, launch, {source, amount});
}

void SharedMapHelper::registerBuddyTeam()
{
    auto owner = make<SharedMapHelper>();
    // Each lambda holds its own Text, because the loop's variables are gone by the time a getter
    // runs.
    for (auto [name, member] : kTeamValues)
        SharedMap::registerGet(Text("Mirtaz.") + name, {owner, [member = Text(member)] { return teamValue(member); }});
    SharedMap::registerGet("Mirtaz.spinError", [] { return ModuleClasses::getOfInstance("BuddyTeamPm", "spinError"); });
    // Checked once, at registration. The names that go through team() are registered in each
    // edition instead, and throw when they are used without a team.
    if (ModuleStep::inMirtaz())
        SharedMap::registerGet(
            "SideBar.entries", [] { return ModuleClasses::callStatic("MirtazSideBarHelper", "getSideBarEntries"); });

    SharedMap::registerSet("Mirtaz.energy", [](int energy) { tellTeam("setEnergy", energy); });
    SharedMap::registerSet("Mirtaz.gems", [](int gems) { tellTeam("setGems", gems); });

    SharedMap::registerInvoke(
        "Mirtaz.deductEnergyByTotalBet", [] { tellTeam("deductEnergy", SlotMachinePm::instance->totalBet()); });
    SharedMap::registerInvoke("Mirtaz.addToEnergy", [](Arguments arguments) {
        // Energy is the first parameter and gems the second. The lambda captures nothing, because
        // addToTeam() takes a plain function pointer, to which a capturing lambda doesn't convert.
        auto credit = [](int energy) { SlotRoomBuddyPm::credit(energy, 0, {}); };
        addToTeam(arguments, credit, "EnergyLauncherHelper", "moveToBottom");
    });
    SharedMap::registerInvoke("Mirtaz.addToGems", [](Arguments arguments) {
        auto credit = [](int gems) { SlotRoomBuddyPm::credit(0, gems, {}); };
        addToTeam(arguments, credit, "GemsLauncherHelper", "moveToMainView");
    });
    SharedMap::registerInvoke("Mirtaz.createResetBuddyTeamTask",
        [] { return ModuleClasses::callInstance("BuddyTeamPm", "createResetBuddyTeamTask"); });
    SharedMap::registerInvoke("Mirtaz.createSnagIncidentsTask",
        [](Arguments arguments) { return ModuleClasses::create("MirtazSnagIncidentsTask", {arguments->valueAt(0)}); });
    SharedMap::registerInvoke("MirtazOneLinkHelper.performInviteRequest",
        [] { ModuleClasses::callStatic("MirtazOneLinkHelper", "performInviteRequest"); });
}

// ---- Smaller features ----

static void showPlayerProfile(Arguments arguments)
{
    // A missing second argument becomes -1, so the popup is created with two values in either
    // case.
    Value second = arguments->size() < 2 ? Value(-1) : arguments->valueAt(1);
    ModuleClasses::create("PlayerProfilePopup", {arguments->valueAt(0), second})->callReflected("show", {});
}

static void initScheduledBonus(Arguments arguments)
{
    auto clip = arguments->valueAt(1).to<Ref<RaraClip>>();
    auto view = ModuleClasses::create("ScheduledBonusView", {arguments->valueAt(0), clip});
    // Only the finished view can tell whether there is a bonus, so it is created first, and
    // destroyed again if there is none. The clip is then hidden too.
    bool hasBonus = !view->getReflectedProperty("scheduledBonus").isNull();
    view->callReflected(hasBonus ? "init" : "destroy", {});
    if (!hasBonus)
        clip->setVisible(false);
}

void SharedMapHelper::registerOthers()
{
    SharedMap::registerGet("AutoSpin.AutoSpinAllowed", [] { return true; });
    SharedMap::registerInvoke("TandivoGameController.downloadAhead.addUrls", [](Arguments arguments) {
        ModuleClasses::callStatic("ModulesDownloadAhead", "addToList", {arguments->valueAt(0)});
    });
    SharedMap::registerInvoke("PlayerProfilePopup.Show", [](Arguments arguments) { showPlayerProfile(arguments); });
    // ConnectToUserByTokenTask replaces this later.
    SharedMap::registerInvoke("SlotsTutorialManager.processFirstDisplayTasks", [] {});
    SharedMap::registerInvoke(
        "ScehculedBonus.initBonusFrom", [](Arguments arguments) { initScheduledBonus(arguments); });
    SharedMap::registerInvoke("ScrollPaneLayout.init", [](Arguments arguments) {
        ModuleClasses::create("ScrollPaneLayout", {arguments->valueAt(0)})->callReflected("layout", {});
    });
}
