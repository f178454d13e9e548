#pragma once

#include "runtime/Object.h"

// Ends the callbacks of objects that are never used again, and releases everything that their fields hold, including
// those of base classes. Somebody who still holds such an object then keeps nothing else alive. Const fields stay as
// they are, so that others can still unsubscribe from a const signal. Call it as the last step of destroy():
//
//     void GiftPanel::destroy()
//     {
//         _collectButton->destroy();
//         retire(this);
//     }
void retire(const std::vector<Ref<Object>>& objects);
template <class T> void retire(T* object)
{
    static_assert(!requires { object->removeFromParent(); }, "the stage may still need the fields of a display object");
    retire(std::vector<Ref<Object>>{object});
}
