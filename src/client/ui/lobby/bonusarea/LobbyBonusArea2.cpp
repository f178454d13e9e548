/*
 * Connects clips that request it by name with a carousel of bonuses or with just the vaults
 * button, and lets both routes open the same popup.
 */
#include "ui/lobby/bonusarea/LobbyBonusArea2.h"

#include "common/gui/SmartButton.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/RaraClip.h"
#include "ui/lobby/bonusarea/Carousel2.h"
#include "ui/stickerAlbum/CustomizedPopup.h"

void LobbyBonusArea2::registerToInit()
{
    ViewInitRequestCommand::register_("LobbyBonusArea2", [](Ref<RaraClip> clip) { make<LobbyBonusArea2>(clip); });
    ViewInitRequestCommand::register_("Bonus_Area_Vaults_Init", &LobbyBonusArea2::initVaultsButton);
}

// The click handler is static, so it doesn't depend on this object, which the request handler
// above makes without keeping. A carousel without the button is accepted.
LobbyBonusArea2::LobbyBonusArea2(Ref<RaraClip> clip)
{
    auto carousel = make<Carousel2>(clip, "com.orvanta.lobby.bonusarea.components");
    carousel->init();
    if (auto button = carousel->getSmartButtonByName("openVaultsButton"))
        button->clicked()->add(&LobbyBonusArea2::openVaultsPopup);
}

void LobbyBonusArea2::initVaultsButton(Ref<RaraClip> clip)
{
    if (auto button = clip->fishSmartButton("openVaultsButton"))
        button->clicked()->add(&LobbyBonusArea2::openVaultsPopup);
}

void LobbyBonusArea2::openVaultsPopup()
{
    make<CustomizedPopup>("gpu/brand/harvale/lobby/vaults-popup.starpak", "Popup")->closeButton()->show();
}
