/*
 * Puts off loading the table's settings until the room is fully initialized.
 */
#include "v00/ui/blackjack/BlackjackGameProperties.h"

#include "v00/ui/blackjack/BlackjackRoomSignals.h"

void BlackjackGameProperties::init() { signals->roomFullyInitialized()->addOnce(this, &BlackjackGameProperties::load); }
