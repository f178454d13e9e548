/*
 * Converts the players of different contests to one form and shows them in rows. Standing::of()
 * and allOf() do the conversion, and pick() chooses the places that fit into a panel. ContestRows
 * remembers what its rows showed before, so that each row can count up from the player's old score
 * and slide from the old position. ContestList works the other way round: its scroll pane asks for
 * a row by index, and the list has it filled by the function given to show().
 */
#include "ui/contests/ContestRows.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/TickupHelper.h"
#include "common/gui/scrollpane/ScrollBar.h"
#include "common/gui/scrollpane/entry/EntryScrollPane.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/acetournament/AceTournamentLogin.h"
#include "data/betleaderboard/BetLeaderboardLogin.h"
#include "data/leaderboards/SlotLeaderboardData.h"
#include "data/tournaments/TournamentData.h"
#include "platform/tween/Tween.h"
#include "pm/ProfilePicturesCache.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/ui/RaraClip.h"

// ---- Standings ----

Standing Standing::of(const TournamentPlayer& p)
{
    return {p.id, p.rank, p.fullName, p.profileImageUrl, p.score, p.winAmount, p.isAppUser()};
}

Standing Standing::of(const SlotLeaderboardPlayer& p)
{
    return {p.userId, p.rank, p.fullName, p.profileImageUrl, p.score, p.winAmount, p.isAppUser()};
}

Standing Standing::of(const BetLeaderboardPlayer& p)
{
    return {p.userId, p.rank, p.playerName, p.profileImageUrl, p.score, p.winAmount, p.isAppUser()};
}

Standing Standing::of(const AceTournamentPlayerData& p)
{
    // If one of the names is missing, trim() removes the space that is left over.
    Text name = (Text(p.firstName.orEmpty()) + " " + Text(p.lastName.orEmpty())).trim();
    return {p.userId, p.rank, name, p.profileImageUrl, p.totalScore(), p.winAmount, p.isAppUser()};
}

std::vector<Standing> Standing::allOf(const SlotLeaderboardData& data)
{
    auto all = allOf(data.appUserList);
    // Leaders who are already in the user's list are skipped. If that list has the players ranked
    // 2, 3 and 4, only the first of the top three is added.
    for (auto& leader : allOf(data.top3List))
        if (std::ranges::find(all, leader.userId, &Standing::userId) == all.end())
            all.push_back(leader);
    // Players without a rank come last.
    std::ranges::stable_sort(all, {}, [](auto& each) { return each.rank > 0 ? each.rank : INT32_MAX; });
    return all;
}

std::vector<int> Standing::pick(const std::vector<Standing>& all, int rowCount)
{
    std::vector<int> places;
    for (int i = 0; i < std::min(rowCount, int(all.size())); ++i)
        places.push_back(i);
    int own = int(std::ranges::find(all, true, &Standing::isAppUser) - all.begin());
    // Either the user is already in the first rows, or find() has reached the end because the user
    // isn't in the standings.
    if (own < rowCount || own == int(all.size()))
        return places;
    // Here own is at least rowCount, so both indexes are valid. With 5 rows and the user at index
    // 9, the places 0, 1, 2, 3, 4 become 0, 1, 2, 8, 9. A single row shows just the user.
    for (int back = 0; back < std::min(rowCount, 2); ++back)
        places[size_t(rowCount - 1 - back)] = own - back;
    return places;
}

// ---- One row ----

ContestRowView::ContestRowView(Ref<RaraClip> clip, Ref<ProfilePicturesCache> pictures)
    : _clip(clip), _pictures(pictures), _scoreLabel(TickupHelper::fish(clip, "scoreLabel")),
      _rankLabel(TickupHelper::fish(clip, "rankLabel")), _homeY(clip->y())
{
    clip->setVisible(false);
}

void ContestRowView::show(const Standing& standing, double fromScore, double seconds)
{
    // An empty row has NaN as its id, which equals nothing, so whoever comes next counts as a new
    // player and gets a name and picture.
    bool isSamePlayer = standing.userId == _userId;
    bool isSameScore = isSamePlayer && standing.score == _score;
    _userId = standing.userId;
    _isAppUser = standing.isAppUser;
    _score = standing.score;

    _clip->setVisible(true);
    if (!isSamePlayer) {
        if (auto background = _clip->fishRaraClip("background"))
            background->gotoAndStopIfExists(_isAppUser ? "#AppUser" : "#Other");
        ContainerUtils::updateSmartTextField(_clip, "nameLabel", standing.name);
        showPicture(standing.imageUrl);
    }
    if (_rankLabel) {
        _rankLabel->setValue(standing.rank);
        // Must follow setValue(), which would otherwise replace the dash with the number.
        if (standing.rank <= 0)
            _rankLabel->setText("-");
    }
    ContainerUtils::setVisible(_clip, "prizeMC", standing.winAmount > 0);
    ContainerUtils::updateSmartTextFieldNumber(_clip, "prizeLabel", standing.winAmount);

    // An unchanged score leaves the label alone, so a count that is still running isn't started
    // again.
    if (!_scoreLabel || isSameScore)
        return;
    // Comparing with NaN gives false, so a score without a known predecessor is set at once. A
    // rise from 100 to 250 is counted up, a drop from 250 to 100 is not.
    bool counts = fromScore < standing.score && seconds > 0;
    _scoreLabel->clearAndSetValue(counts ? fromScore : standing.score);
    if (counts)
        _scoreLabel->tickup(standing.score, seconds);
}

void ContestRowView::showPicture(Text url)
{
    auto holder = _clip->fishRaraClip("picture");
    auto pictures = _pictures ? _pictures : ProfilePicturesCache::gameRoomSharedInstance;
    if (!holder || !pictures)
        return;
    // Removes the previous player's picture, which would otherwise stay while the new one loads.
    ProfilePicturesCache::clear(holder);
    pictures->setOrLoad(holder, url);
}

void ContestRowView::clear()
{
    _userId = NaN;
    _score = 0;
    _isAppUser = false;
    _clip->setVisible(false);
}

void ContestRowView::slideFrom(double y)
{
    // An earlier slide could still be running and would compete with the new one for the same
    // position.
    Playing::killTweensOf(_clip);
    _clip->setY(y);
    if (_isAppUser)
        GuiUtils::moveToFront(_clip);
    Tween::to(_clip, 0.4, {{"y", _homeY}});
}

void ContestRowView::destroy()
{
    Playing::killTweensOf(_clip);
    DestroyUtils::destroy(_scoreLabel);
    DestroyUtils::destroy(_rankLabel);
    _pictures = nullptr;
}

// ---- The rows of a panel ----

ContestRows::ContestRows(Ref<RaraClip> panel, Ref<ProfilePicturesCache> pictures)
{
    for (auto clip : panel->fishClipsByIndex("player_"))
        _rows->push(make<ContestRowView>(clip, pictures));
}

void ContestRows::show(const std::vector<Standing>& standings)
{
    struct Shown {
        double userId, score, y;
    };
    // Copied before any row changes. If two players swap places, the first row is overwritten
    // before the second one needs its old score and position.
    std::vector<Shown> before;
    for (auto row : _rows)
        before.push_back({row->userId(), row->score(), row->homeY()});

    auto places = Standing::pick(standings, _rows->size());
    for (int i = 0; i < _rows->size(); ++i) {
        auto row = _rows[i];
        if (i >= int(places.size())) {
            row->clear();
            continue;
        }
        auto& standing = standings[size_t(places[size_t(i)])];
        // A player who wasn't in the panel before has no entry here, and so appears without
        // counting or sliding. Empty rows never match, since their id is NaN.
        auto was = std::ranges::find(before, standing.userId, &Shown::userId);
        row->show(standing, was != before.end() ? was->score : NaN);
        if (was != before.end() && was->y != row->homeY())
            row->slideFrom(was->y);
    }
}

void ContestRows::clear()
{
    for (auto row : _rows)
        row->clear();
}

void ContestRows::destroy()
{
    DestroyUtils::destroyAll(_rows);
    _rows->clear();
}

// ---- A list ----

ContestList::ContestList(Ref<RaraClip> clip)
{
    _pane = make<EntryScrollPane>(clip, this);
    _entrySize = _pane->getEntryRaraClipSize("entry");
}

void ContestList::show(int count, Filler fill, int centredIndex)
{
    // After destroy() there is no pane, and late calls are ignored.
    if (!_pane)
        return;
    // The count and the filler must be set before the refresh, because the pane reads them through
    // getEntryCount() and getEntryRaraClip().
    _count = count;
    _fill = fill;
    // Half the view minus the centre of the row. With a view of 300 and rows of 40, row 10 has its
    // centre at 420, which gives 150 - 420 = -270.
    _pane->refreshContent(_pane->viewPortSize() / 2 - (centredIndex + 0.5) * _entrySize->height);
}

Ref<RaraClip> ContestList::getEntryRaraClip(int index)
{
    auto row = _pane->getEntryRaraClipDefinition("entry")->createRaraClip();
    ContainerUtils::hideObject(row, "bounds");
    _fill(row, index);
    return row;
}

void ContestList::fillPrize(Ref<RaraClip> row, int minRank, int maxRank, double prize)
{
    Text first = GuiUtils::getOrdinalString(minRank);
    // Ranks 4 to 10 give "4th - 10th"; equal ranks give just the one.
    ContainerUtils::updateSmartTextField(
        row, "rankLabel", maxRank > minRank ? first + " - " + GuiUtils::getOrdinalString(maxRank) : first);
    ContainerUtils::updateSmartTextFieldNumber(row, "prizeLabel", prize);
}

void ContestList::destroy()
{
    // The scroll bar is reached through the pane, so it has to go first.
    if (_pane)
        DestroyUtils::destroy(_pane->scrollBar());
    _pane = DestroyUtils::destroy(_pane);
    _fill = nullptr;
}
