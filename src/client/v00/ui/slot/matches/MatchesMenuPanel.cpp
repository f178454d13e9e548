/*
 * Connects the match buttons of a slot room to the code that opens invitations. When the room is
 * on stage, the panel decides once whether matches can be played there, and either connects its
 * buttons, disables them or removes them. Suggestions arrive as signals from MatchSuggestionPm:
 * the suggest button shows the player, reports this back, and hides again after a timeout, a click
 * or a signal. A click on a suggestion invites that player, and a click on the play button asks
 * for a random opponent.
 */
#include "v00/ui/slot/matches/MatchesMenuPanel.h"

#include "Platform.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/LongTouchHelper.h"
#include "common/gui/SmartButton.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "data/matches/MatchData.h"
#include "data/matches/MatchInvitation.h"
#include "pm/LobbyPm.h"
#include "pm/MatchInvitationPm.h"
#include "pm/ProfilePicturesCache.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/rooms/SharedRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/matches/MatchSuggestionPm.h"
#include "v00/ui/slot/starjackpot/SlotRoomRaraJackpotPm.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"

// ---- MatchSuggestButton ----

MatchSuggestButton::MatchSuggestButton(Ref<RaraClip> contentPanel)
    : _suggestion(contentPanel->fishRaraClip("suggestion"))
{
    if (!_suggestion)
        return;
    _button = _suggestion->fishSmartButton("suggestButton");
    // The button can still be clicked while the clip plays its hiding animation. Such clicks are
    // dropped, because the suggestion has already ended.
    _button->clicked()->add(this, [this] {
        if (_isShown)
            clicked->dispatch();
    });
    ClipUtils::gotoVisible(_suggestion, false, false);
}

void MatchSuggestButton::setEnabled(bool enabled)
{
    if (_button)
        _button->setEnabled(enabled);
}

void MatchSuggestButton::loadNewPlayer()
{
    // This relies on the count in MatchSuggestionPm: after onSuggestionShown() has raised it, the
    // current suggested player is the one for the next suggestion.
    auto next = MatchSuggestionPm::instance->currentSuggestedPlayer();
    if (auto pictures = ProfilePicturesCache::gameRoomSharedInstance; pictures && next && next->profileImageUrl)
        pictures->loadToCache(next->profileImageUrl);
}

void MatchSuggestButton::showNewSuggestion()
{
    auto pm = MatchSuggestionPm::instance;
    if (!_suggestion || !pm->currentSuggestedPlayer())
        return;
    // The player is stored before onSuggestionShown() is called below, because that call moves
    // currentSuggestedPlayer() on to the next one. A click must still invite the player who is on
    // screen.
    _matchUser = pm->currentSuggestedPlayer();
    _isShown = true;
    ContainerUtils::updateSmartTextField(_suggestion, "playerNameLabel", _matchUser->playerName);
    if (auto pictures = ProfilePicturesCache::gameRoomSharedInstance) {
        auto holder = _suggestion->fishRaraClip("profileImage");
        ProfilePicturesCache::clear(holder);
        pictures->setOrLoad(holder, _matchUser->profileImageUrl);
    }
    ClipUtils::gotoVisible(_suggestion, true, true);
    pm->onSuggestionShown();
    // The suggestion stays for at least a second: a display time of 0 becomes 1000 ms, while 5000
    // ms is kept.
    _hideTimeout = TimeoutHelper::invokeLater(
        {this, &MatchSuggestButton::hideSuggestion}, std::max(pm->matchSuggestion()->suggestionDisplayTimeInMs, 1000));
}

void MatchSuggestButton::hideSuggestion()
{
    // The timeout, a click and the hide signal can all lead here. Only the first call for a shown
    // suggestion has an effect, so the wait for the next one is not restarted again.
    if (!std::exchange(_isShown, false))
        return;
    // After a click or a signal the timeout is still pending. Left running, it could hide a later
    // suggestion too early.
    TimeoutHelper::clearTimeoutById(_hideTimeout);
    ClipUtils::gotoVisible(_suggestion, false, true);
    MatchSuggestionPm::instance->onSuggestionHidden();
    loadNewPlayer();
}

void MatchSuggestButton::destroy()
{
    endCallbacks(this);
    _button = DestroyUtils::destroy(_button);
}

// ---- MatchesMenuPanel ----

void MatchesMenuPanel::init(Ref<Container> parent)
{
    // The assignment inside the condition also leaves _component null if the parent has no such
    // clip. The other methods use that as the sign that there is no panel.
    if (_component || !(_component = ContainerUtils::fishClip(parent, "_matchesMenuPanel")))
        return;
    _contentPanel = _component->fishRaraClip("contentPanel");
    if (!_contentPanel)
        _contentPanel = _component;
    matchNotSupportedMc = _contentPanel->fish("matchNotSupported");
    _suggestButton = make<MatchSuggestButton>(_contentPanel);
    _playButton = _component->fishSmartButton("playButton");
    _contentPanel->gotoAndStopIfExists("#Play");
    // The choice waits until the room is on stage. Until then, neither button of the panel has a
    // listener that starts an invitation.
    SlotRoomSignals::instance->slotRoomAddedToStage()->addOnce(this, &MatchesMenuPanel::chooseMode);
}

bool MatchesMenuPanel::isRoomSupportMatches() const
{
    // Without an open room, or with a room that the lobby does not know, matches count as not
    // supported.
    auto open = SharedRoomManager::instance;
    auto room = open ? LobbyPm::instance->getSlotRoomById(open->roomId()) : nullptr;
    return room && room->supportMatch;
}

bool MatchesMenuPanel::isCollidingMetaFeaturesActive() const
{
    return SlotRoomRaraJackpotPm::instance && SlotRoomRaraJackpotPm::instance->isJackpotActive();
}

void MatchesMenuPanel::chooseMode()
{
    // The notice depends on the room alone. If an active jackpot is what prevents matches, the
    // buttons are disabled or removed without it.
    if (matchNotSupportedMc)
        matchNotSupportedMc->setVisible(!isRoomSupportMatches());
    if (isPlayable())
        makePlayable();
    else if (Platform::current->isCanvasOrWindows())
        setEnabled(false);
    else
        removeButtons();
}

void MatchesMenuPanel::makePlayable()
{
    _suggestButton->clicked->add(this, &MatchesMenuPanel::onSuggestClicked);
    _suggestButton->loadNewPlayer();
    auto suggestions = MatchSuggestionPm::instance;
    // These listeners are registered for the suggest button and not for the panel, so they end
    // with the button's own destroy().
    suggestions->showMatchSuggestion->add(_suggestButton, &MatchSuggestButton::showNewSuggestion);
    suggestions->hideMatchSuggestion->add(_suggestButton, &MatchSuggestButton::hideSuggestion);
    if (!_playButton)
        return;
    _playButton->clicked()->add(this, &MatchesMenuPanel::onPlayClicked);
    // The long touch has no action of its own. It is installed so that onPlayClicked() can tell it
    // from a click and open no popup.
    if (ApplicationPm::instance->devModeOrTestPlayer())
        _longTouchHelper = LongTouchHelper::install(_playButton->displayObject(), [] {});
}

void MatchesMenuPanel::removeButtons()
{
    // The clips are emptied first, since they are reached through the button objects that are
    // destroyed next. Later calls of setEnabled() find no buttons and skip them.
    for (auto& button : {_suggestButton->button(), _playButton})
        if (button)
            button->raraClip()->removeAll();
    _suggestButton = DestroyUtils::destroy(_suggestButton);
    _playButton = DestroyUtils::destroy(_playButton);
}

void MatchesMenuPanel::setEnabled(bool enabled)
{
    if (!_component)
        return;
    // A request to enable is only a wish: setEnabled(true) during a contest or an active jackpot
    // still disables the buttons. A request to disable is fulfilled in any case.
    enabled = enabled && isPlayable() && !ContestHelper::isContestActive();
    if (_playButton)
        _playButton->setEnabled(enabled);
    if (_suggestButton)
        _suggestButton->setEnabled(enabled);
}

void MatchesMenuPanel::setVisible(bool visible)
{
    if (_component)
        _component->setVisible(visible);
}

void MatchesMenuPanel::onPlayClicked()
{
    if (!LongTouchHelper::wasLongTouched_(_longTouchHelper))
        MatchInvitationPm::instance->openRandomMatchInvitationPopup();
}

void MatchesMenuPanel::onSuggestClicked()
{
    auto user = _suggestButton->matchUser();
    // Hiding first cancels the timeout and starts the wait for the next suggestion before the
    // popup opens.
    _suggestButton->hideSuggestion();
    MatchInvitationPm::instance->openFriendMatchInvitationPopup(
        make<FriendMatchInvitationInfo>(-1, user->userId, user->playerName, user->profileImageUrl, -1,
            SharedRoomManager::instance->roomId(), -1, -1),
        false, true);
}

void MatchesMenuPanel::destroy()
{
    // Clearing _component makes a second call harmless, and turns later calls of setVisible() and
    // setEnabled() into no-ops.
    if (!std::exchange(_component, nullptr))
        return;
    endCallbacks(this);
    _playButton = DestroyUtils::destroy(_playButton);
    _suggestButton = DestroyUtils::destroy(_suggestButton);
    _longTouchHelper = DestroyUtils::destroy(_longTouchHelper);
}
