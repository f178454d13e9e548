/*
 * Lays one black canvas over the container's existing children, reaching 8000 units from its
 * origin in each direction.
 */
#include "gameBase/popups/ContainerDimmer.h"

#include "common/gui/GuiUtils.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"

// Large enough to cover every screen, wherever the container is.
static constexpr double kReach = 8000;

void ContainerDimmer::install()
{
    // A repeated install() replaces the old shade, so the darkness doesn't add up.
    uninstall();
    _shade = GuiUtils::createCanvas(-kReach, -kReach, 2 * kReach, 2 * kReach, 0x000000);
    _shade->setName("containerDimmer");
    _shade->setAlpha(_strength);
    _shade->setTouchable(false);
    _container->addChild(_shade);
}

void ContainerDimmer::uninstall() { GuiUtils::removeFromParent(std::exchange(_shade, nullptr)); }
