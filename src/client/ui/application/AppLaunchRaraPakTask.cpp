/*
 * Collects the addresses of packages with the level that each one needs, then loads them through
 * one TaskRace. executeImpl() fills `_levels` by way of the add methods, which all end in
 * addRaraPak(), and start() turns each entry into a task. The race then reports its progress,
 * completion or error to this task. `_loading` holds the race from start() until it ends or is
 * cancelled.
 */
#include "ui/application/AppLaunchRaraPakTask.h"

#include "Brand.h"
#include "GameSignals.h"
#include "com/kelvark/CoreUtils.h"
#include "com/kelvark/JsonLogger.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/dynamiccontent/ApplicationPopupDynamicAsset.h"
#include "data/dynamiccontent/DynamicAssetLoadTask.h"
#include "data/dynamiccontent/DynamicAssetType.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "pm/DynamicAssetsPm.h"
#include "pm/PiggyBankPm.h"
#include "services/facebook/FacebookService.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/BrandHelper.h"
#include "ui/application/PakLogBuilder.h"
#include "ui/application/cache/OrvixFileCache.h"
#include "ui/application/demo/GpuServerTest.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/application/tutorial/TutorialHelper.h"
#include "ui/lobby/popups/FacebookConnectPopup.h"

static constinit Log logger(AppLaunchRaraPakTask::record);

constexpr int kPaksAtOnce = 5;

void AppLaunchRaraPakTask::executeImpl(Ref<ExecutionContext>)
{
    // Taken before anything is collected, so the duration in the log also covers beforeStart() and
    // the add methods.
    _startTime = CoreUtils::getTimer2();
    beforeStart();
    if (GpuServerTest::isActive())
        addRaraPaksByLazyFeature(LazyFeature::ServerTesting, AvailabilityLevel::GPU);
    else
        addAll();
    start();
}

// ---- What is loaded --------------------------------------------------------------------------------------

void AppLaunchRaraPakTask::addAll()
{
    addRaraPaksByLazyFeature(LazyFeature::General, AvailabilityLevel::GPU);
    addBars();
    addDynamicContents(DynamicAssetType::XpPromotion, AvailabilityLevel::GPU);
    addDynamicContents(DynamicAssetType::ShopButton, AvailabilityLevel::GPU);
    addPiggyBanks();
    // The tutorial takes the place of the login popups: in that mode, the promotion, daily bonus
    // and Facebook methods aren't called.
    if (TutorialHelper::instance->isLoadInTutorialMode())
        addTutorial();
    else
        addLoginPopups();
}

void AppLaunchRaraPakTask::addBars()
{
    if (!Brand::Mirtaz->isActive()) {
        addRaraPaksByLazyFeature(LazyFeature::TopBar, AvailabilityLevel::GPU);
        return;
    }
    // Both addresses of this brand's bars are read at this moment, so they must be in SharedMap
    // before the task executes.
    auto topBar = LazyFeature::create("MirtazTopBar", SharedMap::getValue("Mirtaz.topBarPakUrl"));
    addRaraPaksByLazyFeature(topBar, AvailabilityLevel::GPU);
    addRaraPak(SharedMap::getValue("Mirtaz.bottomBarPakUrl").toText(), AvailabilityLevel::GPU);
}

void AppLaunchRaraPakTask::addPiggyBanks()
{
    auto model = PiggyBankPm::instance;
    if (!model)
        return;
    // A piggy bank that is marked for lazy loading adds nothing here, so the launch doesn't wait
    // on its account.
    for (auto& piggyBank : presentIn(model->piggyBanks))
        if (!piggyBank->topBarPakLazyLoading)
            addRaraPak(piggyBank->topBarPakUrl, AvailabilityLevel::GPU);
}

void AppLaunchRaraPakTask::addTutorial()
{
    // No tutorial package is added for the Mirtaz brand, or if the tutorial doesn't lead straight
    // to a room.
    if (TutorialHelper::instance->isLoadAppStraightToRoom() && !Brand::Mirtaz->isActive())
        addRaraPak(
            BrandHelper::replaceVelocityStringsInUrl("gpu/${brand_or_core}/application/tutorial-welcome-popup.starpak"),
            AvailabilityLevel::Disk);
}

void AppLaunchRaraPakTask::addLoginPopups()
{
    addPromotionMiniGamePaks();
    addDailyBonusIfNeeded();
    addFacebook();
    for (auto asset : DynamicAssetsPm::instance->getDynamicAssets(DynamicAssetType::ApplicationPopup)) {
        auto popup = as<ApplicationPopupDynamicAsset>(asset);
        // The cast gives null for an asset of another class. Popups that are meant for other
        // events than the login are left out too.
        if (popup && popup->containsEvent(ApplicationPopupEvent::LoginToApplication))
            addRaraPak(popup->url, AvailabilityLevel::Disk);
    }
}

void AppLaunchRaraPakTask::addPromotionMiniGamePaks()
{
    // The login response must have arrived by now. The promotion, its mini game and the list of
    // addresses are each optional.
    auto promotion = ApplicationPm::instance->applicationLoginResponse()->promotionData;
    auto miniGame = promotion ? promotion->miniGameData() : nullptr;
    if (!miniGame || !miniGame->pakUrls())
        return;
    for (Text url : miniGame->pakUrls())
        addRaraPak(url, AvailabilityLevel::Disk);
}

void AppLaunchRaraPakTask::addDailyBonusIfNeeded()
{
    // The function is called by its name through SharedMap, so this class needs no header of the
    // daily bonus.
    auto urls = SharedMap::invoke("DailyBonus.createAppLoginPakUrls");
    for (auto& url : valuesIn(urls)->items())
        addRaraPak(url.toText(), AvailabilityLevel::Disk);
}

void AppLaunchRaraPakTask::addDynamicContents(Ref<DynamicAssetType> type, Ref<AvailabilityLevel> level)
{
    for (auto asset : DynamicAssetsPm::instance->getDynamicAssets(type))
        addRaraPak(asset->url, level);
}

void AppLaunchRaraPakTask::addRaraPaksByLazyFeature(Ref<LazyFeature> feature, Ref<AvailabilityLevel> level)
{
    for (Text url : feature->urlsAsStrings())
        addRaraPak(url, level);
}

void AppLaunchRaraPakTask::addRaraPak(Text url, Ref<AvailabilityLevel> level)
{
    // Callers pass on addresses unchecked, so those that are empty are dropped here, before they
    // can become tasks.
    if (url.isEmpty())
        return;
    auto before = _levels->get(url);
    // A later call can raise the level of an address but never lower it, so the order of the add
    // methods doesn't matter for the level. If ordinal 1 is followed by 2, the entry is replaced;
    // if 2 is followed by 1, it stays.
    if (!before || before->ordinal() < level->ordinal())
        _levels->set(url, level);
}

// ---- Loading ---------------------------------------------------------------------------------------------

// The top bar also works without the package of a piggy bank, and popups load their packages again when they open. So
// these may fail.
static Ref<RaraPakAvailabilityTask> loadTaskFor(const Text& url, const Ref<AvailabilityLevel>& level)
{
    if (level == AvailabilityLevel::Disk)
        return make<DynamicAssetLoadTask>(url, level);
    // `_levels` doesn't record who added an address, so it is compared with those of the piggy
    // banks again. An address that a piggy bank shares with another part of the screen is
    // therefore also allowed to fail.
    if (auto model = PiggyBankPm::instance)
        for (auto& piggyBank : presentIn(model->piggyBanks))
            if (piggyBank->topBarPakUrl == url)
                return make<DynamicAssetLoadTask>(url, level);
    return DynamicAssetLoadTask::createFor(url, level);
}

void AppLaunchRaraPakTask::start()
{
    _loading = make<TaskRace>("App Launch - RaraPaks", kPaksAtOnce);
    auto list = make<PakLogBuilder>();
    for (auto [url, level] : _levels) {
        _loading->appendTask(loadTaskFor(url, level));
        list->log(url + " - " + level->name());
    }
    logger.info("Loading the application's packages:\n{0}", list->text());

    _loading->forwardProgressTo(this);
    // The listeners are added before execute(), so that a race that ends during that call isn't
    // missed. The handlers are virtual: although the base class is named here, the override in
    // MobileAppLaunchRaraPakTask is called for such a task.
    _loading->getCompleteSignal()->addOnce(this, &AppLaunchRaraPakTask::onRaraPakLoadComplete);
    _loading->getErrorSignal()->addOnce(this, &AppLaunchRaraPakTask::onLoadError);
    // If the hook returns true, the race isn't executed here. It has its tasks and listeners by
    // then, so this task still gets the result if the hook executes the race later.
    if (notifyAspect<"AppLaunchRaraPakTask.start">(this, _loading))
        return;
    // The map holds each address once, so the number counts distinct packages.
    GameSignals::instance->loadPhase->dispatch(Text("Application Assets (") + _levels->size() + ")");
    _loading->execute();
}

void AppLaunchRaraPakTask::onRaraPakLoadComplete()
{
    // Dropped first, so that a cancel() during the following calls finds nothing to stop.
    _loading = nullptr;
    if (GpuServerTest::isActive()) {
        // The test takes over from here. This task doesn't dispatch its completion, so a step that
        // waits for it doesn't begin.
        GpuServerTest::go();
        return;
    }
    logger.info("{0}", JsonLogger::formatEvent("Core application assets loaded", CoreUtils::getTimer2() - _startTime));
    dispatchComplete();
}

void AppLaunchRaraPakTask::onLoadError(Text text)
{
    _loading = nullptr;
    dispatchError(text);
}

void AppLaunchRaraPakTask::cancel()
{
    // The field is emptied before the race is cancelled, so a second or nested call does nothing.
    if (auto loading = std::exchange(_loading, nullptr))
        loading->cancel();
}

// ---- On devices ------------------------------------------------------------------------------------------

void MobileAppLaunchRaraPakTask::addFacebook()
{
    // Nothing is stored for a player who is already set up as connected, or while the popup isn't
    // due.
    if (FacebookService::instance->isUserConfiguredAsConnected() || !FacebookConnectPopup::shouldDisplayPopupNow())
        return;
    addRaraPaksByLazyFeature(LazyFeature::FacebookConnectPopup, AvailabilityLevel::Disk);
    addRaraPaksByLazyFeature(LazyFeature::FacebookSuccessPopup, AvailabilityLevel::Disk);
}

void MobileAppLaunchRaraPakTask::onRaraPakLoadComplete()
{
    // Comes before the base method, because that one dispatches the completion, after which the
    // next step may begin.
    OrvixFileCache::instance()->flushLRU();
    AppLaunchRaraPakTask::onRaraPakLoadComplete();
}
