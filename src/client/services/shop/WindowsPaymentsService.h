#pragma once

#include "services/shop/PaymentsService.h"

// The store of Windows. There is no way to it yet.
class WindowsPaymentsService : public UnbuiltStore {
    CLASS()
};
