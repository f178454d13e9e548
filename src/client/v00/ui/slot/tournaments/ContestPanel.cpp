/*
 * Places a contest's clip in a container and registers the panel with the room's layout.
 * createHolder() has to run before dock(), because dock() fills and shows the container that
 * createHolder() made. The layout configuration exists only after dock(), so
 * prepareLayoutComponent() must not be called earlier.
 */
#include "v00/ui/slot/tournaments/ContestPanel.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/TickupHelper.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/layout2/ComponentLayoutConfiguration.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/slot/SlotRoomManager.h"

Ref<DisplayObject> ContestPanel::view() { return _mainSprite; }
Rectangle ContestPanel::viewBounds() { return _bounds ? GuiUtils::bounds(_bounds) : Rectangle{}; }
Ref<IOrvixLayoutConfiguration> ContestPanel::layoutConfiguration() { return _layoutConfiguration; }
void ContestPanel::prepareLayoutComponent() { _layoutConfiguration->keepWithin(0.22, viewBounds().width); }

void ContestPanel::createHolder(Text name)
{
    _mainSprite = GuiUtils::empty();
    _mainSprite->setName(name);
    _mainSprite->setVisible(false);
}

void ContestPanel::dock(Ref<RaraClip> clip)
{
    GuiUtils::removeAllAndSet(_mainSprite, clip);
    _mainSprite->setVisible(true);
    _layoutConfiguration = ComponentLayoutConfiguration::fromJson(
        clip->getClientProperty("json_layoutConfiguration").as<MapBase>(), SlotRoomManager::instance->roomUniqueName());
    // Looked up before the panel joins the layout, so that viewBounds() can already answer. While
    // it is null, viewBounds() is an empty rectangle.
    _bounds = clip->fish("_bounds");
    GuiUtils::hideObject(_bounds);
    RoomLayoutManager::instance->addLayoutComponent(this);
}

void ContestPanel::readConfiguration(Ref<RaraClip> clip, std::initializer_list<std::pair<const char*, Value>> defaults)
{
    _configuration = make<Record>();
    for (auto& [key, value] : defaults)
        _configuration->set(key, value);
    // The clip's own values are set last and so win over the defaults. Keys that have no default
    // are added too.
    if (auto own = clip->getClientProperty("json_configuration").as<MapBase>())
        for (Value key : own->keyValues())
            _configuration->set(key.toText(), own->valueOf(key));
}
