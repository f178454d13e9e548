#pragma once

#include "runtime/Runtime.h"

// Links that are texts to share: "share:" and the text.
class ShareHelper : public Object {
    CLASS()
public:
    static bool isShareString(Text text);
    // The text alone, with the player's invitation in place of the first "{inviteUrl}".
    static Text processShareString(Text text);

    // A link to the game that names the player as who has invited.
    static Text buildOnelinkInviteUrl();
    // Either may be null. The second ones reach the new player's game through the install attribution.
    static Text buildOnelinkInviteUrlWithParams(Ref<Record> params, Ref<Record> afSubParams);
};
