/*
 * Loads the art and the friends, then fills a scroll pane for which the popup itself is the model.
 * The pane calls back for the size and the clip of its rows, and a click on a row's button passes
 * that friend to invite(), which opens the invitation popup and closes this one.
 */
#include "ui/matches/MatchInviteFriendsPopup.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/scrollpane/entry/EntryScrollPane.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/DestroyUtils.h"
#include "data/matches/MatchInvitation.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "pm/MatchInvitationPm.h"
#include "pm/PlayerFriendsPm.h"
#include "pm/ProfilePicturesCache.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/matches/MatchInvitationPopup.h"
#include "ui/matches/MatchPanels.h"
#include "ui/matches/MatchPopupMute.h"
#include "v00/ui/slot/matches/MatchSoundPlayer.h"

using Role = MatchSoundRole;

static constexpr const char* kFriendRow = "com.orvanta.matches.InviteFriendEntry";

MatchInviteFriendsPopup::MatchInviteFriendsPopup(double betAmount) : _betAmount(betAmount)
{
    _closePopupOnBackButton = true;
}

void MatchInviteFriendsPopup::showImpl()
{
    MatchPopupMute::hold(this);
    auto loading = RaraPakAvailabilityTask::getTaskRace(
        LazyFeature::OrvixMatchesInviteFriendPopup->urlsAsStrings(), AvailabilityLevel::GPU);
    // The friends are loaded together with the art, because init() needs both.
    loading->appendTask(PlayerFriendsPm::instance->getInitTask());
    initOnTaskCompleted(loading, {this, &MatchInviteFriendsPopup::init}, true);
}

void MatchInviteFriendsPopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.matches.MatchInviteFriendsPopup");
    popup->fishSmartButton("closeButton", {this, [this] { closePopup(); }});
    // The bet was chosen before this popup opened, so the panel shows it without its buttons.
    _betPanel = make<MatchBetControlPanel>(popup->fishRaraClip("betControlPanel"), _betAmount, false);
    _pictures = make<RaraClipsImageCache>("Match Invite Friends", 20, 40);
    _friends = PlayerFriendsPm::instance->friendsWithUserId();
    _friends->sort([](auto& a, auto& b) { return a->firstName < b->firstName; });
    ContainerUtils::setVisible(popup, "emptyMessage", _friends->isEmpty());
    // One extra row is created just to be measured. All rows then share its size.
    _rowSize = ContainerUtils::fishAndHideDimension(GuiUtils::createClip(kFriendRow));
    _list = make<EntryScrollPane>(popup->fishRaraClip("friendsList"), this);
    // Must come last: the pane asks for rows through the methods below, which use _friends,
    // _rowSize and _pictures.
    _list->refreshContent();
}

Ref<Dimension> MatchInviteFriendsPopup::getEntrySize(int) { return _rowSize; }

Ref<RaraClip> MatchInviteFriendsPopup::getEntryRaraClip(int index)
{
    Ref<BasicUser> user = _friends[index];
    auto row = GuiUtils::createClip(kFriendRow);
    ContainerUtils::updateSmartTextField(row, "nameLabel", user->fullName());
    ContainerUtils::updateSmartTextFieldWithSingleParam(row, "levelLabel", user->level);
    if (user->imageUrl)
        _pictures->setOrLoad(row->fishRaraClip("profileImage"), user->imageUrl);
    // The friend is bound to the click, so invite() doesn't depend on the row's index.
    row->fishSmartButton("inviteButton")->clicked()->add(this, &MatchInviteFriendsPopup::invite, user);
    return row;
}

void MatchInviteFriendsPopup::invite(Ref<BasicUser> user)
{
    MatchSoundPlayer::play(Role::InviteButtonClick);
    // The bet isn't passed here. The panel made in init() has already put a positive bet into
    // NewTotalBetManager.
    MatchInvitationPm::instance->openFriendMatchInvitationPopup(
        make<FriendMatchInvitationInfo>(
            -1, user->id, user->firstName, user->imageUrl, user->level, MatchInvitationPopup::defaultRoomId(), -1, -1),
        false, false);
    closePopup();
}

// Both calls are made here rather than in popupHidden(), so they also happen if the popup closes
// before its clip is created.
void MatchInviteFriendsPopup::beforeClosePopup()
{
    MatchPopupMute::release(this, true);
    MatchPopupMute::end(this);
}

void MatchInviteFriendsPopup::popupHidden() { DestroyUtils::destroyAll(arrayOf(_list, _betPanel, _pictures)); }
