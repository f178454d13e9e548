#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class SendGiftsTab;

// Invites Facebook friends who don't play the game yet.
class InviteFriendsPopup : public BaseMessagePopup {
    CLASS()
public:
    InviteFriendsPopup();

protected:
    void showImpl() override;
    void popupShown() override;
    void popupHidden() override;

private:
    void init();

    Ref<SendGiftsTab> _sendGiftsTab;
};
