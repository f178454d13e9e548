#include "data/table/TableRecords.h"

#include "data/slot/PiggyBankSpinData.h"
#include "pm/UserPm.h"

bool TablePlayerData::isAppUser() const { return userId == UserPm::instance->user->id; }

Ref<List<Ref<PiggyBankSpinData>>> TableResponse::piggyBanks() const { return _piggyBanks; }
