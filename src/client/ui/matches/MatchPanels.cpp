/*
 * Fills the parts of the match popups: the bet panel, the count of earlier wins, the two players
 * and the status line. Each class wraps a clip that its owner has taken from the popup, and writes
 * values into named children. The bet panel keeps no ladder of its own but moves the total bet in
 * NewTotalBetManager, so a change here is shared with other users of that manager. The popups read
 * the result back with getBetAmount().
 */
#include "ui/matches/MatchPanels.h"

#include "Platform.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TickupHelper.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/matches/MatchData.h"
#include "data/matches/MatchDefinition.h"
#include "data/matches/MatchInvitation.h"
#include "pm/NewTotalBetManager.h"
#include "pm/ProfilePicturesCache.h"
#include "pm/UserPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "v00/ui/slot/matches/MatchSoundPlayer.h"

void scaleForPlatform(Ref<RaraClip> clip)
{
    // The clip can carry a scale for each kind of platform. Without one, the default of 1 leaves
    // it at full size.
    double scale = clip->getClientProperty(Platform::current->isMobile() ? "mobileScale" : "webScale", 1).toNumber();
    clip->setScaleX(scale);
    clip->setScaleY(scale);
}

// ---- MatchBetControlPanel ----

static int betMultiplier()
{
    auto sent = ApplicationPm::instance->applicationLoginResponse()->appLoginMatchData;
    // The result is at least 1, also if the login sent no match data, so the constructor can
    // divide by it.
    return std::max(sent ? sent->matchMaxBetMultiplier : 1, 1);
}

static double betOfLadder() { return std::trunc(NewTotalBetManager::instance->totalBet() * betMultiplier()); }

MatchBetControlPanel::MatchBetControlPanel(Ref<RaraClip> clip, double betAmount, bool betChangable)
    : _clip(clip), _betDownButton(clip->fishSmartButton("betDownButton")),
      _betUpButton(clip->fishSmartButton("betUpButton")), _betChangable(betChangable)
{
    // Turns the match bet back into a total bet: 1000 with a multiplier of 4 sets 250. An amount
    // of 0 or less keeps the current total bet.
    if (betAmount > 0)
        NewTotalBetManager::instance->setTotalBet(betAmount / betMultiplier());
    _betAmount = betOfLadder();
    if (betChangable) {
        _betDownButton->clicked()->add(this, &MatchBetControlPanel::change, false);
        _betUpButton->clicked()->add(this, &MatchBetControlPanel::change, true);
    }
    draw();
}

// Until the player presses a button, the bet stays as it was at construction, even if the total
// bet changes elsewhere.
double MatchBetControlPanel::getBetAmount() const { return _betChanged ? betOfLadder() : _betAmount; }

void MatchBetControlPanel::change(bool up)
{
    MatchSoundPlayer::play(up ? MatchSoundRole::MatchBetHigher : MatchSoundRole::MatchBetLower);
    up ? NewTotalBetManager::instance->changeBetUp() : NewTotalBetManager::instance->changeBetDown();
    // Must be set before draw(), which would otherwise show the old amount.
    _betChanged = true;
    draw();
}

void MatchBetControlPanel::draw()
{
    // At either end of the ladder the button in that direction is disabled. With a fixed bet both
    // are hidden as well.
    _betDownButton->setEnabled(_betChangable && NewTotalBetManager::instance->canBetLowerCoins());
    _betUpButton->setEnabled(_betChangable && NewTotalBetManager::instance->canBetHigherCoins());
    _betDownButton->setVisible(_betChangable);
    _betUpButton->setVisible(_betChangable);
    double bet = getBetAmount();
    ContainerUtils::updateSmartTextField(_clip, "betAmountLabel", NumberFormatUtils::formatNumber(bet));
    ContainerUtils::updateSmartTextField(
        _clip, "winAmountLabel", NumberFormatUtils::formatNumber(OrvixMatchHelper::getPrizeForBet(bet)));
}

// Holds until the next draw(), which sets the buttons from the ladder again.
void MatchBetControlPanel::disableButtons()
{
    _betDownButton->setEnabled(false);
    _betUpButton->setEnabled(false);
}

void MatchBetControlPanel::destroy()
{
    _betDownButton = DestroyUtils::destroy(_betDownButton);
    _betUpButton = DestroyUtils::destroy(_betUpButton);
    _clip = nullptr;
}

// ---- MatchHistoryView ----

MatchHistoryView::MatchHistoryView(Ref<RaraClip> popup)
    : _popup(popup), _matchesWon(popup->fishRaraClip("matchesWon")),
      _byAppUser(createMatchesWonTickupHelper("matchesWonByPlayer0")),
      _byOpponent(createMatchesWonTickupHelper("matchesWonByPlayer1"))
{
    // Negative counts mean unknown, so the view starts hidden.
    show(-1, -1);
}

Ref<TickupHelper> MatchHistoryView::createMatchesWonTickupHelper(Text instanceName)
{
    auto clip = _popup->fishRaraClip(instanceName);
    auto counter = TickupHelper::fish(clip, "amountLabel");
    // Remembers the clip around the counter, so that updateOnMatchEnded() can animate the right
    // side.
    counter->extraData = clip;
    return counter;
}

bool MatchHistoryView::visible() const { return _matchesWon->visible(); }

void MatchHistoryView::setVisible(bool visible) { _matchesWon->setVisible(visible); }

void MatchHistoryView::show(double byAppUser, double byOpponent)
{
    _byAppUser->setValue(byAppUser);
    _byOpponent->setValue(byOpponent);
    // Both counts must be known: 0 and 3 are shown, but -1 and 3 hide the view.
    setVisible(byAppUser >= 0 && byOpponent >= 0);
}

void MatchHistoryView::updateTextByMatchData(Ref<MatchData> matchData)
{
    show(matchData->getAppUser()->matchesWon, matchData->getOpponent()->matchesWon);
}

void MatchHistoryView::updateTextsByInvitation(Ref<FriendMatchInvitationInfo> invitation)
{
    show(invitation->matchesWonByAppUser, invitation->matchesWonByOpponent);
}

void MatchHistoryView::updateOnMatchEnded(Ref<MatchData> matchData)
{
    // Returns the new count without storing it; show() then sets both. With 2 and 3 wins, a win
    // for the player gives 3 and 3.
    auto counted = [&](const Ref<TickupHelper>& counter, Ref<MatchPlayerRole> role) {
        if (!matchData->countsAsWinFor(role))
            return counter->value();
        counter->extraData.as<RaraClip>()->gotoAndPlayIfExists("#Increase");
        return counter->value() + 1;
    };
    show(counted(_byAppUser, MatchPlayerRole::AppUser), counted(_byOpponent, MatchPlayerRole::Opponent));
}

// ---- The players and the status line ----

void MatchInvitationPlayerView::showPlayer(Text name, int levelNumber, Text imageUrl)
{
    _clip->gotoAndStopIfExists("#Player");
    ContainerUtils::updateSmartTextField(_clip, "playerNameLabel", Text(name.orEmpty()).toUpper());
    // A level of 0 or less counts as unknown and is hidden.
    ContainerUtils::setVisible(_clip, "level", levelNumber > 0);
    ContainerUtils::updateSmartTextFieldWithSingleParam(_clip, "levelLabel", levelNumber);
    if (auto holder = _clip->fishRaraClip("profileImage")) {
        // Removes the previous player's picture first, so it can't stay beside the new name while
        // the next one loads.
        ProfilePicturesCache::clear(holder);
        _pictures->setOrLoad(holder, imageUrl);
    }
}

void MatchInvitationPlayerView::updateInvitingUser(Text firstName, Text, int levelNumber)
{
    showPlayer(firstName, levelNumber, UserPm::instance->user->imageUrl);
}

void MatchInvitationPlayerView::updateInvitedUser(Ref<FriendMatchInvitationInfo> invitation)
{
    // There is no invitation in a random search, so the place stays empty until an opponent
    // accepts.
    if (invitation)
        showPlayer(invitation->opponentName, invitation->opponentLevel, invitation->opponentProfileImageUrl);
    else
        _clip->gotoAndStopIfExists("#Empty");
}

void MatchInvitationPlayerView::switchToFindingMode() { _clip->gotoAndStopIfExists("#Finding"); }

void MatchInvitationPlayerView::updateAcceptingUser(Ref<MatchUserData> user)
{
    showPlayer(user->playerName, user->playerLevelNumber, user->profileImageUrl);
}

void MatchInvitationPlayerView::destroy()
{
    _clip = nullptr;
    // Only the reference is dropped. The popup shares this cache between both players and destroys
    // it itself.
    _pictures = nullptr;
}

void MatchInvitationStatusLabel::setText(Text text, bool isWaiting)
{
    // The waiting animation keeps running until the next text, which by default stops the clip at
    // "#Still".
    isWaiting ? _clip->gotoAndPlayIfExists("#Waiting") : _clip->gotoAndStopIfExists("#Still");
    ContainerUtils::updateSmartTextField(_clip, "label", text);
}
