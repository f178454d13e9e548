/*
 * Frame commands that open and close popups, and hide the screens behind them. A popup's content
 * comes either from the list of scheduled assets, found by program name, or from the asset to
 * which the commanding clip itself belongs. The second way goes up from the clip to its tagged
 * root, and from there to the asset.
 */
#include "starpak/externalCommands/PopupCommands.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/StageHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "data/dynamiccontent/DynamicAssetDecorator.h"
#include "gameBase/popups/DynamicAssetPopup.h"
#include "pm/DynamicAssetsPm.h"
#include "ui/shop/ShopOpenerHelper.h"

static void showScreens(bool visible)
{
    for (auto screen : StageHelper::getLayerChildren(StageLayer::Default))
        screen->setVisible(visible);
}
static void hideAll() { showScreens(false); }
static void restoreAll() { showScreens(true); }

void FullScreenPopupCommand::invokeImpl(Ref<RaraClip> clip)
{
    clip->addEventListener("addedToStage", &hideAll);
    clip->addEventListener("hide_all_behind_popup", &hideAll);
    clip->addEventListener("removedFromStage", &restoreAll);
    clip->addEventListener("restore_all_behind_popup", &restoreAll);
    // If the clip is already on the stage when the command runs, "addedToStage" has passed, so the
    // screens are hidden at once.
    if (clip->stage())
        hideAll();
}

void OpenPopupCommand::invokeImpl(Ref<RaraClip> clip)
{
    if (_popupId.startsWith(LINKAGE))
        return openOwnPopup(clip);
    if (!DynamicAssetsPm::instance)
        return;
    // The first asset with this program name is shown. If there is none, nothing opens.
    for (auto asset : DynamicAssetsPm::instance->getDynamicAssets())
        if (asset->programName == _popupId)
            return make<DynamicAssetPopup>(asset)->show();
}

void OpenPopupCommand::openOwnPopup(Ref<RaraClip> clip) const
{
    // The root clip carries the decorator that knows the asset. The two failures have separate
    // messages, so that an untagged root can be told from one without a decorator.
    auto root = as<RaraClip>(ContainerUtils::findRootTaggedParent(clip));
    if (!root) {
        DebugMessagePopup::showSmallPopup("Could not find @Root\n(specify @Root on the DynamicAsset's clip");
        return;
    }
    auto decorator = DynamicAssetDecorator::fromClip(root);
    if (!decorator) {
        DebugMessagePopup::showSmallPopup("RaraClip missing DynamicAssetDecorator property");
        return;
    }
    // The prefix is cut off to get the clip's name: "this.Rules" becomes "Rules".
    make<DynamicAssetPopup>(decorator->dynamicAsset(), _popupId.substring(Text(LINKAGE).length()))->show();
}

void ClosePopupCommand::invokeImpl(Ref<RaraClip> clip)
{
    if (auto popup = BaseMessagePopup::getParentPopup(clip))
        popup->popupCloseRequest();
}

// The word after the command is optional. "@open_shop" alone gives empty hints instead of null.
OpenShopPopupCommand::OpenShopPopupCommand(Text label) : _hints(LabelPieces(label)[1].orEmpty()) {}

void OpenShopPopupCommand::invokeImpl(Ref<RaraClip>) { ShopOpenerHelper::create()->openShop(false, _hints); }
