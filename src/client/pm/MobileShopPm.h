#pragma once

#include "runtime/Runtime.h"

// The shop of the devices. There is none yet.
class MobileShopPm : public Object {
    CLASS()
};
