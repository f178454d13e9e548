/*
 * Leaves a component as the layout has placed it, since layoutComponent() does nothing here.
 */
#include "ui/application/layout2/ILayoutComponent.h"

#include "common/geom/Dimension.h"
#include "common/geom/Insets.h"
#include "ui/application/layout2/AbstractLayoutComponent.h"

void AbstractLayoutComponent::layoutComponent(Ref<Dimension>, Ref<Insets>) {}
