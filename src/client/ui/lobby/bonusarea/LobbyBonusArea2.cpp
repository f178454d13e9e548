#include "ui/lobby/bonusarea/LobbyBonusArea2.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/ClipUtils.h"
#include "platform/display/OnStage.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/RaraClip.h"
#include "ui/GameTimer.h"
#include "ui/lobby/bonusarea/Carousel2.h"
#include "ui/stickerAlbum/CustomizedPopup.h"

void LobbyBonusArea2::registerToInit()
{
    ViewInitRequestCommand::register_("LobbyBonusArea2", [](Ref<RaraClip> clip) { make<LobbyBonusArea2>(clip); });
    ViewInitRequestCommand::register_("Bonus_Area_Vaults_Init", &LobbyBonusArea2::initVaultsButton);
}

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

// ---- The carousel ----

void Carousel2::init()
{
    auto holder = _clip->fishRaraClip("componentHolder");
    if (!holder)
        return;
    holder->removeAll();
    for (int i = 0; RaraPakLibrary::hasLinkage(_prefix + ".Component" + i); ++i) {
        auto component = GuiUtils::createClip(_prefix + ".Component" + i);
        holder->addChild(component);
        ClipUtils::gotoVisible(component, i == 0, false);
        _components->push(component);
    }
    if (_components->size() > 1)
        listenOnStage(_clip, GameTimer::instance()->application(), {this, &Carousel2::onSecond});
}

Ref<SmartButton> Carousel2::getSmartButtonByName(Text name) const { return _clip->fishSmartButton(name); }

void Carousel2::onSecond()
{
    if (++_seconds < _clip->getClientProperty("secondsPerComponent", 4).toNumber())
        return;
    _seconds = 0;
    ClipUtils::gotoVisible(_components[_index], false, true);
    _index = (_index + 1) % _components->size();
    ClipUtils::gotoVisible(_components[_index], true, true);
}
