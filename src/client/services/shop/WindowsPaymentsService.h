#pragma once

#include "services/shop/PaymentsService.h"

// The store of Windows. Not built yet: the way to it.
class WindowsPaymentsService : public UnbuiltStore {
    CLASS()
};
