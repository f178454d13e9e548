#pragma once

#include "services/shop/PaymentsService.h"

// A store for the emulator and the labs, where nothing costs money. It sells nothing yet.
class EmulatorPaymentsService : public Object, public virtual IPaymentsService {
    CLASS()
public:
    static inline Ref<IPaymentsService> instance;
};
