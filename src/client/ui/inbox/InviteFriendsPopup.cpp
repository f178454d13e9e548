/*
 * Fills a popup with a SendGiftsTab of its own, which lists the friends to invite, and passes the
 * popup's shown and hidden events on to it.
 */
#include "ui/inbox/InviteFriendsPopup.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/DestroyUtils.h"
#include "ui/application/BrandHelper.h"
#include "ui/inbox/PlayerInboxPopup.h"
#include "ui/inbox/SendGiftsTab.h"

InviteFriendsPopup::InviteFriendsPopup() { _closePopupOnBackButton = true; }

void InviteFriendsPopup::showImpl()
{
    initOnRaraPakInGpu(BrandHelper::replaceVelocityStringsInUrl(
                           "gpu/${brand_or_core}/application/invite-friends-popup-${landscape_or_portrait}.starpak"),
        {this, &InviteFriendsPopup::init});
}

void InviteFriendsPopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.invite.InviteFriendsPopup");
    popup->fishSmartButton("closeButton", {this, [this] { closePopup(); }});
    // No linkage is given for the tab's clip, so the tab works on the popup's own clip.
    _sendGiftsTab = make<SendGiftsTab>(
        this, nullptr, popup, "com.orvanta.invite.InviteFriendsListEntry", "com.orvanta.invite.EmptyInviteFriends");
    // Set before beforeShow(), which starts the loading of the friends that this flag filters.
    _sendGiftsTab->inviteNonAppFriendsMode = true;
    _sendGiftsTab->beforeShow();
}

void InviteFriendsPopup::popupShown() { _sendGiftsTab->tabShown(); }

void InviteFriendsPopup::popupHidden() { _sendGiftsTab = DestroyUtils::destroy(_sendGiftsTab); }
