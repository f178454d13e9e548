/*
 * Registers the modules with the rest of the program at each start. runMain() goes through the
 * registrations in a fixed order and leaves most of the work to callbacks: feature models start
 * when the main context is built, room classes are added when a room's context asks for its beans,
 * and tester tools wait for a key or a signal. The tables hold class names, which ModuleClasses
 * resolves, so a script's class can take the place of a built-in one. A new feature usually needs
 * just a row in the matching table.
 */
#include "modules/ModuleMain.h"

#include "ApplicationContextHelper.h"
#include "Brand.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/DevModeKeyboardEventHelper.h"
#include "common/utils/ScriptingUtils.h"
#include "data/app/ApplicationBootLogin.h"
#include "gameBase/RoomContextBase.h"
#include "modules/ModuleAppendices.h"
#include "modules/ModuleClasses.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "services/rpc/OrvixDtoLibraries.h"
#include "starpak/definition/starscript/ClassInitializer.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/RaraClipSharedSignal.h"
#include "v00/ui/slot/rooms/SlotsRoomContextFactory.h"

static constinit Log logger(ModuleMain::record);

using enum ModuleStep::Receiver;

// Called when the main context has been built. These objects aren't part of it; each makes itself known in its init().
static constexpr ModuleStep kFeatureModels[] = {
    {"BuddyTeamPm", "init", NewObject},
    {"StickerAlbumPm", "init", NewObject},
    {"PrizeQuestPm", "init", NewObject},
    {"CashRacePm", "init", NewObject},
    {"ClubPm", "init", NewObject},
    {"ClubNotificationsPm", "init", NewObject},
    {"TimeProgressiveJackpotPm", "init", NewObject},
    {"DailyBonusPm", "init", NewObject},
    {"ScheduledBonusPm", "init", NewObject},
    {"LobbyBonusArea2", "registerToInit"},
    {"ModuleAdvertsPm", "init", NewObject},
    {"ModuleShopPm", "init", NewObject},
    {"PuzzleSale", "install"},
    {"SpinStatsReporter", "install"},
    {"RpcTimeoutsReporter", "install"},
    {"ModulesRetryManagerImpl", "init", NewObject},
    {"ConnectToUserByTokenTask", "install"},
    {"PlayerDetailsView", "install"},
    {"ChallengePm", "init", NewObject},
    {"MarqueeTextFieldHelper", "install"},
    {"AssetEventsReporter", "install"},
};

// Looked up again for each slot room context, so a script class that is available by then is used.
static constexpr const char* kSlotRoomBeans[] = {"SlotRoomBuddyPm", "SlotRoomCashRacePm", "CashRaceViewManager",
    "SlotRoomLingoJackpotPm", "LingoJackpotViewManager", "SlotRoomChallengePm", "PuzzleSaleViewManager"};

// These rooms get only the challenge model, not the whole list of slot room beans.
static constexpr const char* kTableRoomContexts[] = {
    "BlackjackRoomContextBase", "BaccaratRoomContextBase", "RouletteRoomContextBase", "VideoPokerRoomContextBase"};

// The class names without "MiniGameData", and without "MiniGameTask" where that name differs.
static constexpr struct {
    const char* data;
    // Defaults to the data name: {"Trivia"} stands for TriviaMiniGameData and TriviaMiniGameTask,
    // while {"StickerPack", "StickerAlbum"} stands for StickerPackMiniGameData and
    // StickerAlbumMiniGameTask.
    const char* task = data;
} kMiniGames[] = {{"InstantPayout"}, {"StickerPack", "StickerAlbum"}, {"Trivia"}, {"PrizeQuestMoves"},
    {"PiggyBankBreak", "PiggyBank"}, {"PiggyBankRaid"}, {"LastActionAward"}, {"FlyingPrizes"}, {"Clicker"},
    {"PickAndWin"}, {"FreeSpins"}, {"CurrencyAward"}, {"BattleBonus"}, {"ScratcherScratchAll"}, {"ScratcherFirstMatch"},
    {"FireJackpotReward"}, {"TimeProgressiveJackpot"}, {"DailyBonus"}, {"PrizeWheel"}, {"InboxDelivery"},
    {"FeatureBar"}, {"MirtazRewards"}, {"MirtazChest"}, {"BuddyStrike"}, {"Snag"}, {"BuddyUnlock"}};

// The context class of each machine is named "SlotRoomContext" and this key.
static constexpr const char* kMachines[] = {"BuddyBase", "Devil", "Oz", "AztecDeluxe", "Burning", "Eighties3RM",
    "Unicorn3RM", "SimpleFruit", "Dynamite", "Bugz", "DollarDeluxe", "Winter", "NascarTwentyNudge", "NascarHotWheel",
    "NascarGlory", "NascarThunderSpeed", "GiantGem", "DollarFruit"};

// Every row here calls a static function. A condition in the fourth field is checked when run()
// reaches the row, not when the table is built; rows without one always run.
static constexpr ModuleStep kExtensions[] = {
    {"ModulesPostInitTaskImpl", "register"},
    {"AssetPatchManager", "init"},
    {"FortuneWheelView", "registerFortuneWheelButton"},
    {"NextBuddyUnlockView", "register"},
    {"StrikeShieldView", "registerMainView"},
    {"NewInboxMessageHelper", "register"},
    {"ControlButtonHintView", "register", Static, ModuleStep::inMirtaz},
    {"GpuLimitExceededListener", "install"},
    {"AppStartTime", "init"},
    {"HapticHelper", "install"},
    {"DynamicApplicationSplashScreen", "install", Static, [] { return !Platform::current->isCanvas(); }},
    {"LogFilesManager", "backupPrevFile", Static, ModuleStep::inMirtaz},
};

void ModuleMain::runMain()
{
    logger.info("Starting Modules Main");
    OrvixDtoLibrary_Module::init();
    // Only hands over the function. The feature models start once the main context exists, not at
    // this point in the sequence.
    ApplicationContextHelper::postInit(&ModuleMain::startFeatureModels);
    // Called by name although the class is declared next to this one, so that a script can replace
    // it as well.
    ModuleClasses::callStatic("ModuleSlotRoomContextHelper", "install");
    registerRoomBeans();
    registerMiniGames();
    registerInboxEntries();
    ModuleClasses::callStatic("SharedMapHelper", "initSharedMap");
    ModuleClasses::callStatic("ModulesByOstrevo", "init");
    ModuleClasses::callStatic("ModMenuPopup", "initSingleton");
    registerTesterHooks();
    ModuleClasses::callStatic("VersionScripts", "install");
    // Has to happen before the login response is parsed, since the handlers add their entries
    // during parsing.
    ModuleAppendices::install();
    ModuleClasses::callStatic("ModuleMainExt", "run");
}

// Runs the rows in table order. Objects created for NewObject rows stay referenced until the next
// restart, which removes their callbacks.
void ModuleMain::startFeatureModels() { ModuleStep::run(kFeatureModels); }

// ---- Rooms ----

static void onRoomContexts(const char* contextClass, Function<void(Ref<RoomContextBase>)> addBeans)
{
    // The signal is a static member of the context class, so one subscription serves all rooms
    // that announce themselves through it.
    ModuleClasses::getStatic(contextClass, "createContextBeansSignal").as<SignalBase>()->add(addBeans.toCallable());
}

void ModuleMain::registerRoomBeans()
{
    onRoomContexts("SlotRoomContextBase", &ModuleMain::addSlotRoomBeans);
    for (auto* context : kTableRoomContexts)
        onRoomContexts(context, &ModuleMain::addTableRoomBeans);
}

void ModuleMain::addSlotRoomBeans(Ref<RoomContextBase> context)
{
    for (auto* name : kSlotRoomBeans)
        context->addContextClass(ModuleClasses::find(name));
}

void ModuleMain::addTableRoomBeans(Ref<RoomContextBase> context)
{
    context->addContextClass(ModuleClasses::find("SlotRoomChallengePm"));
}

void ModuleSlotRoomContextHelper::install()
{
    // The key `Devil`, for example, leads to the class SlotRoomContextDevil, which is stored under
    // `Devil`. The factory then gets all machines in one map.
    auto contexts = make<SlotsRoomContextFactory::Contexts>();
    for (auto* key : kMachines)
        contexts->set(key, ModuleClasses::find(Text("SlotRoomContext") + key));
    SlotsRoomContextFactory::instance->addRooms(contexts);
}

// ---- Kinds of mini-games and of messages ----

void ModuleMain::registerMiniGames()
{
    for (auto& kind : kMiniGames) {
        // Both names are resolved right here, so a misspelt row fails at the start and not when
        // the mini-game is first played. The data class is passed by its full name, the task class
        // wrapped in an initializer.
        auto data = ModuleClasses::find(Text(kind.data) + "MiniGameData");
        auto task = ModuleClasses::find(Text(kind.task) + "MiniGameTask");
        ModuleClasses::callStatic(
            "MiniGameTaskFactory", "registerMiniGameTask", {RaraUtils::getFqdn(data), make<ClassInitializer>(task)});
    }
}

void ModuleMain::registerInboxEntries()
{
    // Both lookups go through find() before the full names are taken, so an unknown class is
    // reported here.
    auto message = ModuleClasses::find("LuckyCardInboxMessage");
    auto entry = ModuleClasses::find("LuckyCardInboxMessageEntry");
    ModuleClasses::callStatic("InboxMessageEntryFactory", "registerInboxMessageEntry",
        {RaraUtils::getFqdn(message), RaraUtils::getFqdn(entry)});
}

// ---- For testers ----

void ModuleMain::registerTesterHooks()
{
    constexpr int kBackQuote = 192, kF9 = 120;
    auto keys = DevModeKeyboardEventHelper::sharedInstance();
    if (OrvixEnvironment::isNotInProduction()) {
        ScriptingUtils::registerAspect(
            "ShopButton.onLongTouch", [] { ModuleClasses::create("RateUsPopup")->callReflected("show", {}); });
        // One helper is created now and serves every key press, because the handler holds a
        // reference to it.
        auto backQuote = ModuleClasses::create("BackQuoteHelper");
        keys->register_(kBackQuote, {backQuote, [backQuote] { backQuote->callReflected("run", {}); }});
        RaraClipSharedSignal::getSignal("Test_Coins_Launcher")->add(&ModuleMain::testCoinsLauncher);
        RaraClipSharedSignal::getSignal("Test_Energy_Launcher")->add(&ModuleMain::testEnergyLauncher);
    }
    // There may be no boot response yet. In production the key is then not registered, as this is
    // checked only once per call; outside production it always is.
    auto boot = ApplicationBootLoginResponse::Response;
    if (OrvixEnvironment::isNotInProduction() || (boot && boot->testPlayer))
        keys->register_(kF9, [] { ModuleClasses::callStatic("LogFilesPopup", "toggle"); });
}

void ModuleMain::testCoinsLauncher(Ref<RaraClip> clip)
{
    UserPm::instance->addToUserBalance(5000, false);
    CoinsLauncherHelper::moveCoinsToTopBar(clip);
}

void ModuleMain::testEnergyLauncher(Ref<RaraClip> clip)
{
    ModuleClasses::callStatic(
        "EnergyLauncherHelper", "moveToBottom", {clip, clip->getClientProperty("energy_amount", 10)});
}

void BackQuoteHelper::run()
{
    // With any other edition active, the key does nothing.
    if (Brand::Mirtaz->isActive()) {
        if (auto menu = ModuleClasses::getStatic("ModMenuPopup", "SharedInstance").toObject())
            menu->callReflected("playLastMiniGame", {});
    } else if (Brand::Orvanta->isActive()) {
        // Null means that there is no model object or that it returned no album; either way no
        // popup opens.
        Value album = ModuleClasses::callInstance("StickerAlbumPm", "getStickerAlbumByProgramName", {"nascar"});
        if (!album.isNull())
            ModuleClasses::callStatic("StickerAlbumView", "showInPopup", {album});
    }
}

// ---- Later additions ----

void ModuleMainExt::run()
{
    // The view class is looked up when the event happens and not here, so these handlers also find
    // a script class that was loaded in between.
    ScriptingUtils::registerAspect("TopBarViewBase.initBuddyXpScoreView",
        [](Value joinPoint) { ModuleClasses::callStatic("BuddyXpScoreView", "initByJP", {joinPoint}); });
    RaraClipSharedSignal::getSignal("PiggyBankButton.InitViewRequest")->add([](Value clip) {
        ModuleClasses::callStatic("PiggyBankTopBarButton", "fromRaraClip", {clip});
    });
    ModuleStep::run(kExtensions);
}

void ModulesPostInitTaskImpl::register_()
{
    // Each call creates a new, empty sequence. Its name is also part of the notification through
    // which scripts add their tasks, so the two must stay in step.
    SharedMap::registerInvoke(
        "ModulesPostInitTask.createModulesPostInitTask", [] { return make<TaskSequence>("ModulesPostInit"); });
}
