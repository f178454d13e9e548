/*
 * Fills one view of a leaderboard's panel. findClip() must come first: it finds the view's clip,
 * its rows and its prize pool label, which the other methods use, and leaves the view hidden.
 * Labels and buttons that a clip lacks are skipped, but a panel without the view's clip is an
 * error. showStandings() draws a whole new state, and clearStandings() empties the rows and sets
 * the prize pool to 0.
 */
#include "v00/ui/slot/leaderboards/LeaderboardFace.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TextFieldWrapper.h"
#include "common/gui/TickupHelper.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/TimeSpan.h"
#include "starpak/ui/RaraClip.h"
#include "ui/contests/ContestRows.h"
#include "ui/leaderboards/BetLeaderboardEndPopup.h"
#include "ui/leaderboards/LeaderboardEndPopup.h"
#include "ui/leaderboards/SlotLeaderboardEndPopup.h"

void LeaderboardFace::findClip(Ref<RaraClip> panel, Ref<Record> configuration)
{
    _mainClip = panel->fishRaraClip(_name);
    if (!_mainClip)
        throw Error(panel->getFullyQualifiedName() + " has no face " + _name);
    _configuration = configuration;
    _rows = make<ContestRows>(_mainClip);
    _prizePool = TickupHelper::fish(_mainClip, "prizePoolLabel");
    ClipUtils::gotoVisible(_mainClip, false, false);
}

void LeaderboardFace::onClick(Text buttonName, Function<void()> action)
{
    if (auto button = _mainClip->fishSmartButton(buttonName))
        button->clicked()->add(action);
}

void LeaderboardFace::setTimeLeft(Ref<TimeSpan> timeLeft)
{
    if (auto label = as<ITextField>(_mainClip->fishSmartTextField("timeLeftLabel")))
        (timeLeft ? timeLeft : make<TimeSpan>())->formatTextField(label);
}

void LeaderboardFace::showStandings(const std::vector<Standing>& standings, double prizePool, int playersCount)
{
    _rows->show(standings);
    // Colours all rows, not just the user's, because a row that was the user's before must get its
    // own colour back.
    for (auto row : _rows->rows())
        for (auto [label, key] :
            {std::pair{"rankLabel", "appUserRankLabelColor"}, {"nameLabel", "appUserPlayerNameLabelColor"}})
            colour(row->mainClip(), label, row->isAppUser() ? _configuration->get(key) : Value(nullptr));
    showPrizePool(prizePool);
    ContainerUtils::updateSmartTextFieldWithSingleParam(_mainClip, "playersCountLabel", playersCount);
}

void LeaderboardFace::showPrizePool(double prizePool)
{
    if (!_prizePool)
        return;
    // Rolls up only from an amount that is already shown: 500 to 800 rolls, but 0 to 800 and 800
    // to 500 are set at once.
    if (_prizePool->value() > 0 && _prizePool->value() < prizePool)
        _prizePool->tickup(prizePool, 0.5);
    else
        _prizePool->clearAndSetValue(prizePool);
}

void LeaderboardFace::clearStandings()
{
    _rows->clear();
    showPrizePool(0);
}

void LeaderboardFace::colour(Ref<RaraClip> clip, Text labelName, Value colour)
{
    auto label = as<TextFieldWrapper>(clip->fishSmartTextField(labelName));
    if (!label)
        return;
    Text own = "__ownColorOf_" + labelName;
    // Only the first call stores the colour. Later the label may already have a changed one, which
    // must not be taken for its own.
    if (!clip->containsClientProperty(own))
        clip->putClientProperty(own, label->color());
    label->setColor(colour.isNull() ? clip->getClientProperty(own) : colour);
}

void LeaderboardFace::destroy()
{
    _rows = DestroyUtils::destroy(_rows);
    _prizePool = DestroyUtils::destroy(_prizePool);
}
