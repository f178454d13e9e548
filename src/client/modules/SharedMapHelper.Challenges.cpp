#include "modules/SharedMapHelper.h"

void SharedMapHelper::registerChallenges() {}
