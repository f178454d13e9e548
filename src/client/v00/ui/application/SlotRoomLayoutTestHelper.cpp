/*
 * Supplies the web's answer to a request for test components, a new empty list, so a caller can go
 * through it without a null check.
 */
#include "v00/ui/application/SlotRoomLayoutTestHelper.h"

#include "ui/application/layout2/ILayoutComponent.h"
#include "v00/ui/application/MobileSlotRoomLayoutTestHelper.h"

using Components = List<Ref<ILayoutComponent>>;

Ref<Components> WebSlotRoomLayoutTestHelper::readTestComponents() { return make<Components>(); }
