#pragma once

#include "runtime/Runtime.h"

// Prepares the texts and links with which the player shares the game with others.
class ShareHelper : public Object {
    CLASS()
public:
    static bool isShareString(Text text);
    // Removes "share:" from the beginning of a text and returns what the player shares. The first "{inviteUrl}" is
    // replaced by the player's invitation link.
    static Text processShareString(Text text);

    // Returns a link to the game, with the player's id as the one who invites.
    static Text buildOnelinkInviteUrl();
    // Returns a link to the game that contains these parameters, which may be null. afSubParams are passed to the new
    // player's game when it has been installed.
    static Text buildOnelinkInviteUrlWithParams(Ref<Record> params, Ref<Record> afSubParams);
};
