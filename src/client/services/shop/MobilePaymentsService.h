#pragma once

#include "services/shop/PaymentsService.h"

// The stores of the phones. There is no way to them yet.
class MobilePaymentsService : public UnbuiltStore {
    CLASS()
public:
    // Null where there is no store.
    static inline Ref<MobilePaymentsService> instance;
};
