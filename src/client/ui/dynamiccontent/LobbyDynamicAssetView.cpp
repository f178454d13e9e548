/*
 * Turns the lobby's scheduled assets into views and hands each to the layout or to the main
 * container. getPakUrls() names the packages to load, and initViews() then builds views from those
 * that are loaded. initView() creates the clip and reads from its client properties how it is
 * placed. After destroy() the references are null, which the callbacks and getters have to cope
 * with.
 */
#include "ui/dynamiccontent/LobbyDynamicAssetView.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/utils/AspectHooks.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "data/dynamiccontent/DynamicAssetType.h"
#include "platform/log/Log.h"
#include "pm/DynamicAssetsPm.h"
#include "runtime/Turn.h"
#include "starpak/externalCommands/ScreenCommands.h"
#include "starpak/ui/RaraClip.h"
#include "ui/lobby/LobbyMainStage.h"
#include "ui/lobby/layout/LobbyLayoutManager.h"

static constinit Log logger(LobbyDynamicAssetView::record);

constexpr auto kLinkage = "GeneralDynamicAsset";

static auto findAssets() { return DynamicAssetsPm::instance->getDynamicAssets(DynamicAssetType::LobbyDynamicAsset); }

Ref<List<Text>> LobbyDynamicAssetView::getPakUrls()
{
    auto urls = make<List<Text>>();
    // Includes assets that aren't loaded yet, as initViews() skips them until they are.
    for (auto asset : findAssets())
        urls->push(asset->url);
    return urls;
}

Ref<List<Ref<LobbyDynamicAssetView>>> LobbyDynamicAssetView::initViews()
{
    auto views = make<List<Ref<LobbyDynamicAssetView>>>();
    for (auto asset : findAssets()) {
        if (!asset->raraPak() || !asset->hasRaraClip(kLinkage))
            continue;
        // Added before it is initialized, so the list also contains views whose initView() failed
        // or was taken over by an aspect. Their view() can be null.
        views->push(make<LobbyDynamicAssetView>());
        // Faulty content must not cost the player the lobby.
        turn([&] { views->last()->initView(asset); });
    }
    return views;
}

void LobbyDynamicAssetView::initView(Ref<DynamicAsset> dynamicAsset)
{
    // An aspect that takes over here has to do all the work: _view stays unset and the "after"
    // aspect isn't notified.
    if (notifyAspect<"LobbyDynamicAssetView.initView">(this, dynamicAsset))
        return;
    _view = dynamicAsset->createRaraClip(kLinkage);
    // Without the property, the layout places the view. With a value other than the two below, the
    // clip is created but placed nowhere.
    Text method = _view->getClientProperty("viewDisplayMethod", "Layout").toText();
    if (method == "Layout") {
        registerForLayout(dynamicAsset);
    } else if (method == "AttachedToComponent") {
        auto main = LobbyMainStage::instance->mainContainer();
        StageHelper::onAddedToStage(main, {this, [this, main] { attach(main); }});
    }
    notifyAspect<"LobbyDynamicAssetView.initView.after">(this, dynamicAsset);
}

void LobbyDynamicAssetView::registerForLayout(Ref<DynamicAsset> dynamicAsset)
{
    _layoutConfiguration =
        ComponentLayoutConfiguration::fromJson(_view->getClientProperty("json_layoutConfiguration").as<MapBase>());
    _bounds = _view->fish("bounds");
    if (!_layoutConfiguration || !_bounds) {
        logger.error(
            "{0} is left out: its view needs a json_layoutConfiguration and a child bounds", dynamicAsset->url);
        return;
    }
    // The child only marks the area that viewBounds() measures for the layout, so the player
    // mustn't see it.
    _bounds->setVisible(false);
    LobbyLayoutManager::instance->addLayoutComponent(Ref(this));
}

void LobbyDynamicAssetView::attach(Ref<RaraClip> mainContainer)
{
    // When the clip is on the stage, its own command moves it to its place.
    if (_view && AttachToComponentCommand::isInstalled(_view))
        mainContainer->addChild(_view);
}

Ref<DisplayObject> LobbyDynamicAssetView::view() { return _view; }

// Views that attach themselves never look up a bounds child, so they report an empty rectangle, as
// do destroyed ones.
Rectangle LobbyDynamicAssetView::viewBounds() { return _bounds ? GuiUtils::bounds(_bounds) : Rectangle(); }

void LobbyDynamicAssetView::destroy()
{
    _view = nullptr;
    _bounds = nullptr;
    _layoutConfiguration = nullptr;
}
