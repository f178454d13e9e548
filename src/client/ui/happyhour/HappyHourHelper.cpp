/*
 * Shows a running happy hour as a popup and as a panel in the top bar. For the panel, install
 * chooses the place, load fetches the packages, and onPaksLoaded builds the panel and puts it
 * there. Whether the happy hour should be shown is checked again at the later steps, because it
 * can end in the meantime. The happyHourEnded signal of HappyHourPm closes the popup and starts
 * the removal of the panel.
 */
#include "ui/happyhour/HappyHourHelper.h"

#include "GameSignals.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "data/dynamiccontent/DynamicAssetDecorator.h"
#include "data/dynamiccontent/DynamicAssetKinds.h"
#include "data/dynamiccontent/PurchaseSession.h"
#include "data/featurebar/FeatureBar.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "pm/HappyHourPm.h"
#include "starpak/RaraPakLibrary.h"
#include "ui/featurebar/FeatureBarViewManager.h"

static constinit Log logger(HappyHourHelper::record);
static constexpr const char* kViewId = "HappyHour";

// ---- The popup ----

HappyHourPopup::HappyHourPopup(Ref<DynamicAsset> asset) : DynamicAssetPopup(std::move(asset))
{
    // The panel uses the same package, which the model releases.
    _isDisposingRaraPakMedia = false;
}

// The happy hour may have ended while other popups were open.
bool HappyHourPopup::wantsToStart(Ref<ExecutionContext>)
{
    return HappyHourPm::instance->shouldShowHappyHourOnScreen();
}

void HappyHourPopup::beforeShowPopup()
{
    DynamicAssetPopup::beforeShowPopup();
    HappyHourPm::instance->happyHourEnded()->addOnce(this, &DynamicAssetPopup::closeAssetPopup);
}

void HappyHourPopup::popupHidden()
{
    // The model may already be gone when the popup hides. If it still exists, the listener is
    // removed, so that a popup that was closed earlier doesn't react to the end of the happy hour.
    if (auto model = HappyHourPm::instance)
        model->happyHourEnded()->remove(this, &DynamicAssetPopup::closeAssetPopup);
    DynamicAssetPopup::popupHidden();
}

// ---- The panel ----

Ref<HappyHourPopup> HappyHourHelper::createHappyHourPopup()
{
    return make<HappyHourPopup>(HappyHourPm::instance->happyHourAsset());
}

void HappyHourHelper::install(Ref<Container> container)
{
    auto model = HappyHourPm::instance;
    if (notifyAspect<"HappyHourHelper.install">(this, container) || !model || !model->shouldShowHappyHourOnScreen())
        return;
    _asset = model->happyHourAsset();
    _inFeatureBar = bool(_asset->featureBarLocation);
    if (!_inFeatureBar) {
        // Without a feature bar, the panel needs a holder. If the container is null or has no
        // holder, nothing is loaded.
        _holder = container ? ContainerUtils::fishClip(container, "happyHourPanelHolder") : nullptr;
        if (!_holder)
            return;
        _holder->removeAll();
    }
    load();
}

void HappyHourHelper::load()
{
    auto loading = RaraPakAvailabilityTask::getTaskRace(_asset->pakNames(), AvailabilityLevel::GPU);
    // Kept so that destroy can end a load that is still running.
    _loading = loading;
    loading->getCompleteSignal()->addOnce(this, &HappyHourHelper::onPaksLoaded);
    // Each failure waits for one change of the game view and then calls load again, which creates
    // a new task with new listeners.
    loading->getErrorSignal()->addOnce(
        this, [this] { GameSignals::instance->gameViewChanged->addOnce(this, &HappyHourHelper::load); });
    loading->execute();
}

void HappyHourHelper::onPaksLoaded()
{
    _loading = nullptr;
    // The happy hour may have ended during loading. No panel is created then, so the packages that
    // were loaded for it are released here.
    if (!HappyHourPm::instance->shouldShowHappyHourOnScreen()) {
        for (Text name : _asset->pakNames()) {
            logger.debug("should not show happy hour on screen  > disposing HappyHour pak: {0}", name);
            RaraPakLibrary::disposeLibraryMedia(name);
        }
        return;
    }
    createPanel();
    if (_inFeatureBar) {
        // An asset without a context is shown in the lobby and in rooms.
        auto context = _asset->applicationGameViewContext;
        auto entry = make<FeatureBarEntry2>(_asset->featureBarLocation,
            context ? context : ApplicationGameViewContext::Both, _asset->priority, _panel, kViewId);
        FeatureBarViewManager::instance()->addOrReplaceEntry(entry, kViewId);
    } else {
        _holder->addChild(_panel);
    }
    // Connected only when the panel is in place, because the handler leads to its removal.
    HappyHourPm::instance->happyHourEnded()->addOnce(this, &HappyHourHelper::onHappyHourEnded);
    DynamicAssetDecorator::fromClip(_panel)->purchaseSession()->logPlayerSaw(ApplicationAssetActivityType::UserSaw);
}

void HappyHourHelper::createPanel()
{
    _panel = _asset->createRaraClip("HappyHourPanel");
    // The button is optional. Each click creates a new popup.
    if (auto button = _panel->fishSmartButton("happyHourPopupButton"))
        button->clicked()->add([] { createHappyHourPopup()->show(); });
    double scale = ClipUtils::parseScaleByFrame(_panel);
    _panel->setScaleX(scale);
    _panel->setScaleY(scale);
    // Must come before the offset is applied, because setting the location afterwards would
    // overwrite it.
    GuiUtils::setLocation(_panel, {0, 0});
    ClipUtils::addOffsetLocation(_panel);
    _panel->gotoAndStopIfExists("#Initial");
}

void HappyHourHelper::onHappyHourEnded()
{
    // The removal is left to the callback, so that the holder can play "#Hide" first.
    ClipUtils::gotoAndPlay(_holder, "#Hide", {this, &HappyHourHelper::removePanel});
}

void HappyHourHelper::removePanel()
{
    // In a feature bar only the entry goes. In the top bar the whole holder is taken out, together
    // with the panel.
    if (_inFeatureBar)
        FeatureBarViewManager::instance()->removeEntryByViewId(kViewId);
    else
        GuiUtils::removeFromParent(_holder);
}

void HappyHourHelper::destroy()
{
    // Callbacks end first, so that ending the load can't call back into this object.
    endCallbacks(this);
    _loading = DestroyUtils::destroy(_loading);
    // The feature bar doesn't belong to this helper, so the entry must be taken out explicitly. A
    // holder is left in its container.
    if (_inFeatureBar)
        removePanel();
}
