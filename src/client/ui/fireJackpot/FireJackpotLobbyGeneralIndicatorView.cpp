/*
 * Builds the lobby's indicator from the first jackpot in the login response that names a package
 * for it. The package must be in RaraPakLibrary before processClip runs, or else no indicator
 * appears. processClip creates the view and adds this object to the lobby layout, which can then
 * read the view, its bounds and its configuration. If the clip has a label for it, a countdown
 * runs and hides the view at the end.
 */
#include "ui/fireJackpot/FireJackpotLobbyGeneralIndicatorView.h"

#include "common/gui/CountdownTimer.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/firejackpot/FireJackpotLobbyData.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/layout2/ComponentLayoutConfiguration.h"
#include "ui/lobby/layout/LobbyLayoutManager.h"

static Ref<FireJackpotLobbyData> findShownJackpot()
{
    // Either the login response or its jackpots may be missing; the search then gets a null list.
    auto login = ApplicationPm::instance->applicationLoginResponse();
    auto jackpots = login && login->appLoginFireJackpot ? login->appLoginFireJackpot->fireJackpots : nullptr;
    return firstIn(jackpots, [](auto& jackpot) { return bool(jackpot.lobbyGeneralIndicatorPakUrl); });
}

Text FireJackpotLobbyGeneralIndicatorView::getLobbyGeneralIndicatorPakUrl()
{
    auto jackpot = findShownJackpot();
    return jackpot ? jackpot->lobbyGeneralIndicatorPakUrl : nullptr;
}

void FireJackpotLobbyGeneralIndicatorView::processClip(Ref<RaraClip>)
{
    auto jackpot = findShownJackpot();
    // Here _view stays null and nothing is added to the layout.
    if (!jackpot || !RaraPakLibrary::containsLibrary(jackpot->lobbyGeneralIndicatorPakUrl))
        return;
    _view = RaraPakLibrary::getLibrary(jackpot->lobbyGeneralIndicatorPakUrl)
                ->createRaraClipInstance("com.orvanta.firejackpot.lobby.GeneralIndicatorView");
    _layoutConfiguration =
        ComponentLayoutConfiguration::fromJson(_view->getClientProperty("json_layoutConfiguration").as<MapBase>());
    _bounds = _view->fish("bounds");
    // Must be checked before the view is added to the layout, which would otherwise fail for all components.
    if (!_layoutConfiguration || !_bounds)
        throw Error("The fire jackpot's indicator in " + jackpot->lobbyGeneralIndicatorPakUrl
            + " needs 'json_layoutConfiguration' and 'bounds'");
    // The "bounds" clip only marks the area that viewBounds reports, so players shouldn't see it.
    _bounds->setVisible(false);
    LobbyLayoutManager::instance->addLayoutComponent(this);

    auto label = _view->fishSmartTextField("endsInLabel");
    // The label is optional. Without it the indicator is still shown, but it has no countdown.
    if (!label || jackpot->endTime < 0)
        return;
    _countdown = make<CountdownTimer>(label, jackpot->endTime, false);
    // Connected before the start, so that a countdown that completes at once is noticed too.
    _countdown->completeSignal()->addOnce(this, &FireJackpotLobbyGeneralIndicatorView::onTimeIsUp);
    _countdown->start();
}

void FireJackpotLobbyGeneralIndicatorView::onTimeIsUp()
{
    _countdown->stop();
    // A clip with a "#Hide" animation plays it; others disappear at once.
    if (!_view->gotoAndPlayIfExists("#Hide"))
        _view->setVisible(false);
}

Ref<DisplayObject> FireJackpotLobbyGeneralIndicatorView::view() { return _view; }

Rectangle FireJackpotLobbyGeneralIndicatorView::viewBounds() { return GuiUtils::bounds(_bounds); }

void FireJackpotLobbyGeneralIndicatorView::destroy()
{
    // The countdown goes first, because its handler onTimeIsUp uses _view.
    _countdown = DestroyUtils::destroy(_countdown);
    _view = nullptr;
}
