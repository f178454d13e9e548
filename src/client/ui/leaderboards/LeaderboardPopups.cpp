/*
 * Implements the popups for ended leaderboards, for leaders and prizes, and for the history. The
 * two tasks take ended leaderboards out of the tracking models and wrap them in result popups,
 * whose constructors copy the player's rank and win for the shared init() to show. The slot info
 * popup has its data from the start, while the bet one requests more after it is built. The
 * history popup listens to a model, asks it for records and clears it when hidden. In each popup,
 * showImpl() hands init() to a loader as a callback, so the clip is built once the art is there.
 */
#include "ui/leaderboards/LeaderboardPopups.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/ListSearch.h"
#include "common/utils/TimeoutHelper.h"
#include "data/betleaderboard/BetLeaderboardMessages.h"
#include "data/leaderboards/SlotLeaderboardMessages.h"
#include "data/user/User.h"
#include "pm/SlotLeaderboardTrackingPm.h"
#include "pm/SlotLeaderboardsHistoryPm.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"
#include "services/betleaderboard/BetLeaderboardTrackingPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/contests/ContestRows.h"
#include "ui/leaderboards/BetLeaderboardsEndPopupsTask.h"
#include "ui/leaderboards/SlotLeaderboardsEndPopupsTask.h"

// ---- Results ----

LeaderboardEndPopup::LeaderboardEndPopup(Text pakUrl)
    : _pakUrl(pakUrl ? pakUrl : LazyFeature::SlotLeaderboardEndedPopup->urlsAsStrings()->first())
{
    _closePopupOnBackButton = true;
}

void LeaderboardEndPopup::showImpl() { initOnRaraPakInGpu(_pakUrl, {this, &LeaderboardEndPopup::init}); }

void LeaderboardEndPopup::init()
{
    createPopup("com.orvanta.leaderboard.LeaderboardEndPopup", _pakUrl);
    // The win decides the frame, not the rank: rank 40 with a win of 0 stops at "#NoWin", although
    // its place is shown.
    popup->fishRaraClip("result")->gotoAndStop(_winAmount > 0 ? "#Win" : "#NoWin");
    ContainerUtils::updateSmartTextFieldWithSingleParam(popup, "placeLabel", GuiUtils::getOrdinalString(_rank));
    // The text is set in either case, but a rank of 0 hides it.
    ContainerUtils::setVisible(popup, "placeLabel", _rank > 0);
    ContainerUtils::updateSmartTextFieldNumber(popup, "winAmountLabel", _winAmount);

    auto rows = make<ContestRows>(popup, pictures());
    own(rows);
    // standings() is implemented by the subclass, so it can be called here but not in this class's
    // constructor, where the subclass part doesn't exist yet.
    rows->show(standings());
    closeOn("closeButton");
    _collectButton = onFirstClick("collectButton", {this, &LeaderboardEndPopup::onCollectClicked});
}

void LeaderboardEndPopup::onCollectClicked()
{
    collectFrom(_collectButton);
    // The prize was already credited in popupShown(), so this delay only keeps the popup open for
    // the coins.
    TimeoutHelper::invokeLater({this, [this] { closeThen(nullptr); }}, COINS_FLIGHT);
}

SlotLeaderboardEndPopup::SlotLeaderboardEndPopup(Ref<SlotLeaderboardData> data)
    : LeaderboardEndPopup(data->endPopupPakUrl), _data(data)
{
    // A player without an entry keeps rank 0, and so gets no place label.
    if (auto player = data->getPlayer(UserPm::instance->user->id)) {
        _rank = player->rank;
        _winAmount = player->winAmount;
    }
}

std::vector<Standing> SlotLeaderboardEndPopup::standings() const { return Standing::allOf(*_data); }

Ref<BaseOrvixRPCObject> SlotLeaderboardEndPopup::sendAcknowledgement()
{
    return SlotLeaderboardTrackingPm::instance->acknowledgeEndedLeaderboard(_data->id);
}

BetLeaderboardEndPopup::BetLeaderboardEndPopup(Ref<BetLeaderboardLogin> ended)
    : LeaderboardEndPopup(ended->endPopupPakUrl), _ended(ended)
{
    int rank = ended->leaderboard->getAppUserBestRank();
    // Translates NO_RANK into 0, the value that init() understands as having no place.
    _rank = rank == BetLeaderboard::NO_RANK ? 0 : rank;
    _winAmount = ended->leaderboard->getAppUserTotalWin();
}

std::vector<Standing> BetLeaderboardEndPopup::standings() const
{
    // Takes the first level, in list order, in which the player holds _rank: ranks 8, 3 and 3 with
    // _rank 3 give the second level. Levels without the player are skipped before a rank is read
    // from them.
    auto best = firstIn(_ended->leaderboard->betLevels,
        [&](auto& level) { return level.getAppUser() && level.getAppUser()->rank == _rank; });
    // Without a matching level the popup has no rows, but still shows the win.
    return best ? Standing::allOf(best->appUserList) : std::vector<Standing>();
}

Ref<BaseOrvixRPCObject> BetLeaderboardEndPopup::sendAcknowledgement()
{
    return BetLeaderboardTrackingPm::instance->ackLeaderboard(_ended->leaderboard->leaderboardId);
}

bool SlotLeaderboardsEndPopupsTask::hasPending() const
{
    return SlotLeaderboardTrackingPm::instance && SlotLeaderboardTrackingPm::instance->hasNotificationsToShow();
}

Ref<BaseMessagePopup> SlotLeaderboardsEndPopupsTask::takeNextPopup()
{
    // Taking the entry also removes it from the model, so it yields a single popup. Call this
    // after hasPending(), because the instance isn't tested again here.
    auto data = SlotLeaderboardTrackingPm::instance->removeEarliestEndedLeaderboard();
    return data ? make<SlotLeaderboardEndPopup>(data) : nullptr;
}

bool BetLeaderboardsEndPopupsTask::hasPending() const
{
    return BetLeaderboardTrackingPm::instance && BetLeaderboardTrackingPm::instance->hasNotificationsToShow();
}

Ref<BaseMessagePopup> BetLeaderboardsEndPopupsTask::takeNextPopup()
{
    auto ended = BetLeaderboardTrackingPm::instance->removeEarliestEndedLeaderboard();
    return ended ? make<BetLeaderboardEndPopup>(ended) : nullptr;
}

// ---- Leaders and prizes ----

SlotLeaderboardInfoPopup::SlotLeaderboardInfoPopup(Ref<SlotLeaderboardData> data) : _data(data)
{
    _closePopupOnBackButton = true;
}

void SlotLeaderboardInfoPopup::showImpl()
{
    // A leaderboard with its own package loads that one. Otherwise the art comes from the lazy
    // feature, and init() passes the unset url on to createPopup().
    if (_data->infoPopupPakUrl)
        initOnRaraPakInGpu(_data->infoPopupPakUrl, {this, &SlotLeaderboardInfoPopup::init});
    else
        initOnFeatureLoaded(LazyFeature::SlotLeaderboardDataPopup, {this, &SlotLeaderboardInfoPopup::init});
}

void SlotLeaderboardInfoPopup::init()
{
    createPopup("com.orvanta.leaderboard.SlotLeaderboardInfoPopup", _data->infoPopupPakUrl);
    closeOn("closeButton");
    ContainerUtils::updateSmartTextFieldNumber(popup, "prizePoolLabel", _data->prizePool);
    auto leaders = make<ContestRows>(popup, pictures());
    own(leaders);
    leaders->show(Standing::allOf(_data->top3List));

    auto prizes = allIn(_data->prizes, [](auto&) { return true; });
    // Holds its own reference to the prizes, because rows may be filled after init() has returned.
    auto fill = [prizes](Ref<RaraClip> row, int i) {
        ContestList::fillPrize(row, prizes[i]->minRank, prizes[i]->maxRank, prizes[i]->winAmount);
    };
    createList("prizeList")->show(prizes->size(), {this, fill});
    // The history popup is only created when closeThen() runs its callback, not at the click
    // itself.
    onFirstClick("historyButton", {this, [this] { closeThen([] { make<SlotLeaderboardsHistoryPopup>()->show(); }); }});
}

BetLeaderboardInfoPopup::BetLeaderboardInfoPopup(Text pakUrl, double leaderboardId, Ref<BetLeaderboardBetLevel> level)
    : _pakUrl(pakUrl), _leaderboardId(leaderboardId), _level(level)
{
    _closePopupOnBackButton = true;
}

void BetLeaderboardInfoPopup::showImpl() { initOnRaraPakInGpu(_pakUrl, {this, &BetLeaderboardInfoPopup::init}); }

void BetLeaderboardInfoPopup::init()
{
    createPopup("com.orvanta.betleaderboard.BetLeaderboardInfoPopup", _pakUrl);
    closeOn("closeButton");
    ContainerUtils::updateSmartTextFieldNumber(popup, "prizePoolLabel", _level->prizePool);
    ContainerUtils::updateSmartTextFieldWithSingleParam(popup, "minBetLabel", _level->minBet);
    // The leaders and the prize list are kept in fields because they stay unfilled until
    // onMoreData().
    own(_leaders = make<ContestRows>(popup, pictures()));
    _prizes = createList("prizeList");

    // The request follows the setup, since its callback relies on the popup and both lists.
    make<OrvixRPC>("betLeaderboardFacade", "getMoreData",
        make<BetLeaderboardMoreDataRequest>(_leaderboardId, _level->betLevelId),
        AnyFunction(this, &BetLeaderboardInfoPopup::onMoreData))
        ->call();
}

void BetLeaderboardInfoPopup::onMoreData(Ref<BetLeaderboardMoreDataResponse> response)
{
    // A reply that comes too late is dropped, because the popup is already closing.
    if (isClosing())
        return;
    ContainerUtils::hideObject(popup, "loadingIndicator");
    // Overwrites the value from _level, which init() showed for the time of the request.
    ContainerUtils::updateSmartTextFieldNumber(popup, "prizePoolLabel", response->prizePool);
    _leaders->show(Standing::allOf(response->top3UsersList));

    auto prizes = allIn(response->prizes, [](auto&) { return true; });
    auto fill = [prizes](Ref<RaraClip> row, int i) {
        ContestList::fillPrize(row, prizes[i]->minRank, prizes[i]->maxRank, prizes[i]->prize);
    };
    _prizes->show(prizes->size(), {this, fill});
}

// ---- The history ----

void SlotLeaderboardsHistoryPopup::showImpl()
{
    initOnFeatureLoaded(LazyFeature::SlotLeaderboardListPopup, {this, &SlotLeaderboardsHistoryPopup::init});
}

void SlotLeaderboardsHistoryPopup::init()
{
    createHistory("com.orvanta.leaderboard.SlotLeaderboardsHistoryPopup");
    // The listener is added before the request, so that an answer delivered at once isn't missed.
    SlotLeaderboardsHistoryPm::instance->dataArrived()->add({this, &SlotLeaderboardsHistoryPopup::onHistoryArrived});
    SlotLeaderboardsHistoryPm::instance->requestLeaderboardsHistory();
}

void SlotLeaderboardsHistoryPopup::onHistoryArrived()
{
    auto records = allIn(SlotLeaderboardsHistoryPm::instance->history()->historyRecords, [](auto&) { return true; });
    auto fill = [records](Ref<RaraClip> row, int i) {
        fillRecord(row, records[i]->name, records[i]->expiryTime, true, records[i]->rank, records[i]->winAmount);
    };
    showRecords(records->size(), {this, fill});
}

void SlotLeaderboardsHistoryPopup::popupHidden()
{
    // Drops the records, so that they don't outlast the popup. The model may be gone by now, but
    // the base class has to be told in either case.
    if (auto model = SlotLeaderboardsHistoryPm::instance)
        model->clear();
    ContestPopup::popupHidden();
}
