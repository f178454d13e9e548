#pragma once

#include "services/shop/PaymentsService.h"

// The stores of the phones. There is no way to them yet.
class MobilePaymentsService : public Object, public virtual IPaymentsService {
    CLASS()
};
