#pragma once

#include "runtime/Runtime.h"

// Links that begin with "share:" contain a text that the player can share.
class ShareHelper : public Object {
    CLASS()
public:
    static bool isShareString(Text text);
    // Returns the text without "share:". Replaces the first "{inviteUrl}" by the player's invitation.
    static Text processShareString(Text text);

    // Returns a link to the game, with the player's id as the one who invites.
    static Text buildOnelinkInviteUrl();
    // Both parameters may be null. afSubParams are passed to the new player's game when it has been installed.
    static Text buildOnelinkInviteUrlWithParams(Ref<Record> params, Ref<Record> afSubParams);
};
