/*
 * Gives layoutComponent() an empty body, so this base class arranges nothing.
 */
#include "ui/application/layout2/AbstractLayoutComponent.h"

#include "common/geom/Dimension.h"
#include "common/geom/Insets.h"

void AbstractLayoutComponent::layoutComponent(Ref<Dimension>, Ref<Insets>) {}
