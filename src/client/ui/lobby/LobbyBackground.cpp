/*
 * Finds the dynamic asset for the lobby's background and, once its package has loaded, replaces
 * the content of the holder with the asset's clip. If the holder or the asset is missing, nothing
 * is loaded and the lobby's own art stays.
 */
#include "ui/lobby/LobbyBackground.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/DestroyUtils.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "data/dynamiccontent/DynamicAssetType.h"
#include "pm/DynamicAssetsPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/lobby/LobbyUtils.h"

static Ref<DynamicAsset> findAsset()
{
    return DynamicAssetsPm::instance->getDynamicAsset(DynamicAssetType::LobbyBackground);
}

Text LobbyBackground::getDynamicBackgroundPakUrl()
{
    auto asset = findAsset();
    return asset ? asset->url : nullptr;
}

void LobbyBackground::processClip(Ref<RaraClip> mainContainer)
{
    auto background = mainContainer->fishRaraClip("lobbyBackground");
    if (!background)
        return;
    _holder = background->fishRaraClip("slotsBackgroundHolder");
    // Kept in a field because showAsset runs later and must use the asset whose package was
    // loaded.
    _asset = findAsset();
    if (_holder && _asset)
        _loadTask = LobbyUtils::loadForLobby(_asset->url, {this, &LobbyBackground::showAsset});
}

void LobbyBackground::showAsset() { GuiUtils::removeAllAndSet(_holder, _asset->createRaraClip("Background")); }

void LobbyBackground::destroy() { _loadTask = DestroyUtils::destroy(_loadTask); }
