#pragma once

#include "rpc/OrvixRPC.h"

class BasicUser;

// These functions are for rooms that the player leaves before the server has answered.

// Lets the call go on for a while, because the server may have received it. The request isn't sent again. If an answer
// arrives, `take` is called with it.
void receiveUnseen(const Ref<OrvixRPC>& call, OrvixRPC::Callback take);

// Takes over the player's score, VIP score and balance from an answer that no room shows any more. In the lobby, also
// presents what the answer has brought.
void takeUnseen(Ref<BasicUser> from);
