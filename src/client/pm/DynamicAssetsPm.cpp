#include "pm/DynamicAssetsPm.h"

#include "GameClock.h"
#include "common/ApplicationRestartSignal.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/dynamiccontent/ApplicationPopupDynamicAsset.h"
#include "data/dynamiccontent/DynamicAssetKinds.h"
#include "data/dynamiccontent/DynamicAssetLoadTask.h"
#include "gameBase/popups/DynamicAssetPopup.h"
#include "pm/ApplicationAssetActivityPm.h"
#include "pm/DynamicAssetView.h"
#include "pm/InsufficientFundsHelper.h"
#include "pm/RedshiftEventPm.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"

// Those that are of that class, and fit.
template <class Kind, class Fits> static Ref<List<Ref<Kind>>> pick(Ref<List<Ref<DynamicAsset>>> assets, Fits fits)
{
    auto picked = make<List<Ref<Kind>>>();
    for (auto any : assets)
        if (auto asset = as<Kind>(any); asset && fits(*asset))
            picked->push(asset);
    return picked;
}

void DynamicAssetsPm::init()
{
    instance = this;
    ApplicationLoginResponseMessage::responseSignal()->register_(
        "Subscriber_DynamicAssetsPm", {this, &DynamicAssetsPm::onApplicationLoginResponseMessage});
    ViewInitRequestCommand::register_("DynamicAsset", &DynamicAssetView::init);
}

void DynamicAssetsPm::destroyByContext()
{
    _dynamicAssets->clear();
    instance = nullptr;
}

void DynamicAssetsPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    _dynamicAssets->clear();
    updateNewSegmented(message->response()->dynamicAssets);
}

void DynamicAssetsPm::updateNewSegmented(Ref<List<Ref<DynamicAsset>>> newAssets)
{
    auto arrived = presentIn(newAssets);
    auto& assets = _dynamicAssets->items();
    std::erase_if(assets, [&](auto& held) {
        return std::ranges::any_of(arrived, [&](auto& asset) { return asset->assetType == held->assetType; });
    });
    assets.insert(assets.end(), arrived.begin(), arrived.end());
    _dynamicAssets->sort([](auto& a, auto& b) { return a->priority > b->priority; });
}

Ref<List<Ref<DynamicAsset>>> DynamicAssetsPm::getDynamicAssets(Ref<DynamicAssetType> type)
{
    return allIn(
        _dynamicAssets, [&](auto& asset) { return (!type || asset.assetType == type) && asset.isApplicable(); });
}

Ref<DynamicAsset> DynamicAssetsPm::getDynamicAsset(Ref<DynamicAssetType> type)
{
    auto assets = getDynamicAssets(type);
    return assets->isEmpty() ? nullptr : assets->first();
}

Ref<List<Ref<FeaturedBannerDynamicAsset>>> DynamicAssetsPm::getFeaturedBanners(Ref<LobbyType> lobbyType)
{
    return pick<FeaturedBannerDynamicAsset>(
        getDynamicAssets(), [&](auto& banner) { return banner.lobbyListType == lobbyType; });
}

Ref<List<Ref<ApplicationPopupDynamicAsset>>> DynamicAssetsPm::getApplicationPopups(Ref<ApplicationPopupEvent> event)
{
    return pick<ApplicationPopupDynamicAsset>(
        getDynamicAssets(), [&](auto& popup) { return popup.containsEvent(event); });
}

Ref<DynamicAssetPopup> DynamicAssetsPm::showDynamicAssetPopupIfExists(Ref<DynamicAssetType> type)
{
    auto asset = getDynamicAsset(type);
    if (!asset)
        return nullptr;
    auto popup = make<DynamicAssetPopup>(asset);
    popup->show();
    return popup;
}

Ref<DynamicAsset> DynamicAssetsPm::getDynamicAssetById(double assetId) const
{
    return firstIn(_dynamicAssets, [&](auto& asset) { return asset.id == assetId; });
}

Ref<DynamicAsset> DynamicAssetsPm::getDynamicAssetByProgramName(Text programName) const
{
    // Many have no such name, and are not meant by one who names none.
    if (programName.isNull())
        return nullptr;
    return firstIn(_dynamicAssets, [&](auto& asset) { return asset.programName == programName; });
}

// ---- Its packages ----

Ref<RaraPakAvailabilityTask> DynamicAssetLoadTask::createFor(Text url, Ref<AvailabilityLevel> level)
{
    auto model = DynamicAssetsPm::instance;
    auto asset = model ? firstIn(model->getDynamicAssets(), [&](auto& each) { return each.url == url; }) : nullptr;
    if (asset && !is<StaticAssetOverrideDynamicAsset>(asset))
        return make<DynamicAssetLoadTask>(url, level);
    return make<RaraPakAvailabilityTask>(url, level);
}

void DynamicAssetLoadTask::executeImpl(Ref<ExecutionContext> context)
{
    // The screen's session would hold everything until this package has come.
    setRetryId(0);
    RaraPakAvailabilityTask::executeImpl(context);
}

void DynamicAssetLoadTask::dispatchError(Text)
{
    cancel();
    dispatchComplete();
}

// ---- What the player does with it ----

void ApplicationAssetActivityPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    if (!message->firstLogin())
        return;
    _loginTime = GameClock::availableNow();
    _runningNumber = 0;
}

void ApplicationAssetActivityPm::logActivity(Ref<ApplicationAssetActivityLogRequest> request)
{
    if (!notifyAspect<"ApplicationAssetActivityPm.logActivity">(this, request))
        SharedMap::invoke("AssetActivity.log", arrayOf(request));
}

// ---- Offers to a player who has run out ----

void InsufficientFundsHelper::showInsufficientFundsPopups(Text source, Text currencyProgramName)
{
    if (notifyAspect<"InsufficientFundsHelper.showInsufficientFundsPopups">(source, currencyProgramName) || _isOpen)
        return;
    auto offers = pick<InsufficientFundsDynamicAsset>(
        DynamicAssetsPm::instance->getDynamicAssets(DynamicAssetType::InsufficientFundsPopup),
        [&](auto& offer) { return offer.currencyProgramName == currencyProgramName; });

    auto tasks = make<TaskSequence>();
    for (auto offer : offers) {
        if (std::floor(offer->priority) != std::floor(offers->first()->priority))
            break;
        auto popup = make<DynamicAssetPopup>(offer);
        if (tasks->isEmpty())
            popup->getShownSignal()->addOnce(
                {popup, [source, currencyProgramName] {
                     RedshiftEventPm::instance->logEvent(
                         make<RedshiftEvent>("out_of_coins")->logString(source)->logString(currencyProgramName));
                 }});
        popup->getShownSignal()->addOnce(&InsufficientFundsHelper::onPopupShown);
        popup->getCompleteSignal()->addOnce(&InsufficientFundsHelper::onPopupEnded);
        popup->getErrorSignal()->addOnce(&InsufficientFundsHelper::onPopupEnded);
        tasks->appendTask(popup);
    }
    tasks->execute();
}

void InsufficientFundsHelper::onPopupShown()
{
    _isOpen = true;
    ApplicationRestartSignal::signal()->addOnce(&InsufficientFundsHelper::onPopupEnded);
}
