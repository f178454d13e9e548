/*
 * Implements the smaller tournament popups and the player list of the end popup. The two rejection
 * popups build their clips once the join popup's package is ready. The waiting popup polls through
 * a method that schedules itself again, and keepRequestingNewData ends that chain after the popup
 * is hidden. The player list is optional: without a "playersList" clip, its update does nothing.
 */
#include "v00/ui/slot/acetournament/AceTournamentPopups.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NavigateToUrlHelper.h"
#include "common/utils/TimeoutHelper.h"
#include "data/acetournament/AceTournamentLogin.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/IApplicationPm.h"
#include "ui/contests/ContestRows.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"

static Ref<SlotRoomAceTournamentPm> model() { return SlotRoomAceTournamentPm::instance; }

// ---- Joining ----

void AceTournamentRejectedPopup::showImpl()
{
    auto init = [this] {
        createPopup("com.orvanta.acetournament.AceTournamentRejectedPopup");
        closeOn("closeButton");
    };
    initOnRaraPakInGpu(model()->tournamentDefinition()->joinPopupPakUrl, {this, init});
}

void AceTournamentCanvasRejectPopup::showImpl()
{
    initOnRaraPakInGpu(model()->tournamentDefinition()->joinPopupPakUrl, {this, &AceTournamentCanvasRejectPopup::init});
}

void AceTournamentCanvasRejectPopup::init()
{
    createPopup("com.orvanta.acetournament.AceTournamentCanvasRejectPopup");
    leaveRoomOn("closeButton");
    auto leadToStore = [&](const char* name, const char* page, const char* parameter) {
        // Copied into the click handler below, since this local variable is gone by the time of a
        // click. If the parameter isn't set, the address ends without an id.
        Text url = page + ApplicationPm::instance->getSystemParameter(parameter, "");
        if (auto button = popup->fishSmartButton(name))
            button->clicked()->add(this, [url] { NavigateToUrlHelper::navigate(url); });
    };
    leadToStore("androidButton", "https://play.google.com/store/apps/details?id=", "brand.android.packageName");
    leadToStore("iosButton", "https://apps.apple.com/app/id", "brand.ios.appId");
}

// ---- Waiting ----

void AceTournamentWaitingPopup::createWaiting(Text linkage)
{
    createPopup(linkage);
    leaveRoomOn("closeButton");
    // Must be set before the first request, which returns at once while it is false.
    keepRequestingNewData = true;
    requestNewData();
}

void AceTournamentWaitingPopup::requestNewData()
{
    // A call scheduled before the popup was hidden or the room was closed can still arrive, about
    // 2500 ms after the last request, and the chain ends here.
    if (!keepRequestingNewData || !model())
        return;
    model()->collectFlyingObjectsAndGetTournamentData();
    TimeoutHelper::invokeLater({this, &AceTournamentWaitingPopup::requestNewData}, 2500);
}

void AceTournamentWaitingPopup::popupHidden()
{
    keepRequestingNewData = false;
    ContestPopup::popupHidden();
}

// ---- The result ----

AceTournamentEndPopupPlayersScroll::AceTournamentEndPopupPlayersScroll(Ref<RaraClip> popupClip)
{
    if (auto clip = popupClip->fishRaraClip("playersList"))
        _list = make<ContestList>(clip);
}

void AceTournamentEndPopupPlayersScroll::update(Ref<List<Ref<AceTournamentPlayerData>>> players)
{
    if (!_list)
        return;
    auto rows = allIn(players, [](auto&) { return true; });
    // Holds its own reference to rows, so the list lives as long as the handler does.
    auto fill = [rows](Ref<RaraClip> row, int i) { make<ContestRowView>(row)->show(Standing::of(*rows[i])); };
    _list->show(rows->size(), {this, fill}, rows->indexOf(firstIn(rows, [](auto& each) { return each.isAppUser(); })));
}

void AceTournamentEndPopupPlayersScroll::destroy() { _list = DestroyUtils::destroy(_list); }
