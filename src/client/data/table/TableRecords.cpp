/*
 * Tells whether a table player is the signed-in user and hands out received piggy banks.
 */
#include "data/table/TableRecords.h"

#include "data/slot/PiggyBankSpinData.h"
#include "data/user/SignedInUser.h"

bool TablePlayerData::isAppUser() const { return isSignedIn(userId); }

Ref<List<Ref<PiggyBankSpinData>>> TableResponse::piggyBanks() const { return _piggyBanks; }
