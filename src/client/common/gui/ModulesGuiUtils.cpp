/*
 * Holds small services for module screens: a touch-blocking pane, endless sounds, developer
 * buttons and the removal of paks. Only the pane has state, a static reference shared by
 * addGlass() and removeGlass().
 */
#include "common/gui/ModulesGuiUtils.h"
#include "GameSignals.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/StageLayer.h"
#include "common/sound/SoundDefinition.h"
#include "platform/display/Image.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"

void ModulesGuiUtils::addGlass()
{
    // Large enough for any orientation of the device.
    constexpr double kReach = 10000;
    // Without this, the reference to an earlier pane would be overwritten and removeGlass() could
    // no longer take that pane away.
    removeGlass();
    _glass = GuiUtils::createTouchArea({-kReach, -kReach, 2 * kReach, 2 * kReach});
    _glass->setName("glass");
    StageHelper::addChild(_glass, StageLayer::GlassPane);
}

// The reference is cleared before the pane leaves its parent, so a second call has nothing left to
// remove.
void ModulesGuiUtils::removeGlass() { GuiUtils::removeFromParent(std::exchange(_glass, nullptr)); }

Ref<SoundDefinition> ModulesGuiUtils::playSoundInfinitely(Ref<RaraPak> pak, Text linkageName)
{
    auto sound = make<SoundDefinition>(nullptr, linkageName, 1, pak);
    sound->playInfinitely();
    return sound;
}

Ref<SmartButton> ModulesGuiUtils::fishDevButton(Ref<RaraClip> container, Text name, Function<void()> onClicked)
{
    auto button = container->fishSmartButton(name);
    if (!button)
        return nullptr;
    // Visibility is decided once, here. The click function is added even if the button is hidden.
    button->setVisible(ApplicationPm::instance->devModeOrTestPlayer());
    button->clicked()->add(onClicked);
    return button;
}

void ModulesGuiUtils::unregisterAndDeleteFromCache(Text pakName)
{
    RaraPakLibrary::unregisterLibrary(pakName);
    // The deletion is only requested here; it is up to the signal's listeners.
    GameSignals::instance->deletePakFromCacheRequest->dispatch(pakName);
}
