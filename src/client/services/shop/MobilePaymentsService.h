#pragma once

#include "services/shop/PaymentsService.h"

// The stores of the phones. Not built yet: the way to them.
class MobilePaymentsService : public UnbuiltStore {
    CLASS()
public:
    // Null where there is no store.
    static inline Ref<MobilePaymentsService> instance;
};
