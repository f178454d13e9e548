/*
 * Connects label prefixes with the static handlers that process the labels. init() walks through
 * kLabels and fetches each handler by class and method name, so the strings in the table must
 * match the reflected names exactly.
 */
#include "modules/byOstrevo/ModulesByOstrevo.h"

#include "modules/ModuleClasses.h"
#include "modules/byOstrevo/ModuleCommands.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/externalCommands/DynamicRaraClipCommandInjector.h"

static constexpr struct {
    // A prefix matches longer labels too. The space at the end of "@move_to " keeps
    // "@move_to_popup" and "@move_to_restore" away from MoveToCommand.
    const char *prefix, *className, *handler = "process";
} kLabels[] = {
    {"@move_to_popup", "MoveToPopupCommand"},
    {"@move_to ", "MoveToCommand"},
    {"@move_to_restore", "MoveToRestoreCommand"},
    {"@fly_to ", "FlyToCommand"},
    {"@register_idle", "IdleAnimationCommand"},
    {"@glow", "GlowFilterCommand"},
    {"@sleep_random", "SleepRandomCommand"},
    {">", "ModulesByOstrevo", "processInitialFrame"},
    {"@CurrencyLauncherTarget", "CurrencyLauncherTarget"},
    {"@hide_dimmer", "HideDimmerCommand"},
    {"@mute", "MuteSoundCommand", "processMute"},
    {"@unmute", "MuteSoundCommand", "processUnmute"},
    {"@Id", "RegisterIdCommand"},
    {"@brightness", "BrightnessCommand"},
};

// Compares injectors instead of keeping a flag, so the commands count as registered only for the
// injector that received them.
bool ModulesByOstrevo::initialized() { return _injector.get() == DynamicRaraClipCommandInjector::instance(); }

void ModulesByOstrevo::init()
{
    if (initialized())
        return;
    auto injector = DynamicRaraClipCommandInjector::instance();
    _injector = injector;
    for (auto& label : kLabels)
        injector->addStartsWith(label.prefix,
            ModuleClasses::getStatic(label.className, label.handler).to<DynamicRaraClipCommandInjector::Callback>());
}

void ModulesByOstrevo::processInitialFrame(Text, Ref<RaraClipFrame> frame, Ref<RaraClipDefinition> definition)
{
    definition->initialFrame = frame->frameNumber;
}

bool ModulesByOstrevo::installed(Ref<RaraClip> clip, Text property) { return ModuleCommand::installed(clip, property); }
