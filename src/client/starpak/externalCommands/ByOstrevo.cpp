#include "starpak/externalCommands/ByOstrevo.h"

#include "common/utils/NumberUtils.h"
#include "common/utils/SafeHooks.h"
#include "services/TimedFeatureStats.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/definition/starclip/commands/EventCommands.h"
#include "starpak/definition/starclip/commands/GotoFrameCommand.h"
#include "starpak/definition/starclip/commands/SetVariableCommand.h"
#include "starpak/externalCommands/ButtonCommands.h"
#include "starpak/externalCommands/ComponentCommands.h"
#include "starpak/externalCommands/ContentCommands.h"
#include "starpak/externalCommands/DisplayCommands.h"
#include "starpak/externalCommands/GlobalFrameCommands.h"
#include "starpak/externalCommands/ListenToCommand.h"
#include "starpak/externalCommands/NativeStageMessageCommand.h"
#include "starpak/externalCommands/PlayerCommands.h"
#include "starpak/externalCommands/PopupCommands.h"
#include "starpak/externalCommands/ResponsiveByCommand.h"
#include "starpak/externalCommands/SoundCommands.h"
#include "starpak/externalCommands/StageShakeCommand.h"
#include "starpak/externalCommands/SwitchByCommand.h"
#include "starpak/externalCommands/TextCommands.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/externalCommands/WaitCommands.h"
#include "ui/application/layout2/LayoutComponent.h"

// ---- What a label can do ----

using Apply = void (*)(const Text& label, RaraClipFrame& frame, RaraClipDefinition& definition);

// Its frame gets a command of that class: made of the label if the class wants it, and of these arguments.
template <class Command, auto... arguments> void command(const Text& label, RaraClipFrame& frame, RaraClipDefinition&)
{
    if constexpr (std::constructible_from<Command, Text, decltype(arguments)...>)
        frame.addCommand(make<Command>(label, arguments...));
    else
        frame.addCommand(make<Command>(arguments...));
}

// The same with what these functions give, one after another.
template <auto... makers> void commands(const Text& label, RaraClipFrame& frame, RaraClipDefinition&)
{
    auto add = [&](auto maker) {
        if constexpr (std::invocable<decltype(maker), Text>)
            frame.addCommand(maker(label));
        else
            frame.addCommand(maker());
    };
    (add(makers), ...);
}

static void registerGlobalFrame(const Text& label, RaraClipFrame&, RaraClipDefinition& definition)
{
    definition.addCommandToFirstFrame(make<GlobalFrameRegistrationCommand>(label));
}

static Value valueOf(const Text& text)
{
    if (text.length() > 1 && text.startsWith("\"") && text.endsWith("\""))
        return text.substring(1, text.length() - 1);
    if (NumberUtils::isNumber(text))
        return wholeNumber(text.view());
    if (text == "true" || text == "false")
        return text == "true";
    return text;
}

static void setProperty(const Text& label, RaraClipFrame&, RaraClipDefinition& definition)
{
    int equals = label.indexOf("=");
    definition.setClientProperty(
        label.substring(1, equals).trim(), valueOf(label.substring(equals + 1, label.length() - 1).trim()));
}

// ---- The labels. The first row that fits is the one: "@hide_once" must come before "@hide" ----

struct Row {
    std::string_view start;
    Apply apply;
    // What more the label needs.
    bool (*fits)(const Text& label) = [](const Text&) { return true; };
};

static constexpr Row kRows[] = {
    {"@play", commands<&GotoFrameCommand::fromLabel>},
    {"@stop", commands<&GotoFrameCommand::fromLabel>},
    {"@wait_for_signal ", command<WaitForSignalCommand>},
    {"@wait_for_button ", command<WaitForButton>},
    {"@wait_for", command<WaitForCommand>},
    {"@xPlay=", command<GlobalGotoCommand, GlobalGotoCommand::PLAY>},
    {"@xStop=", command<GlobalGotoCommand, GlobalGotoCommand::STOP>},
    {"@xWait=", command<GlobalGotoCommand, GlobalGotoCommand::WAIT>},
    {"@event=", commands<&DispatchEventCommand::fromFrameLabel>},
    {"@event ", commands<&DispatchEventCommand::fromFrameLabel>},
    {"::", registerGlobalFrame, [](const Text& label) { return label.endsWith("::"); }},
    {"@TimeProgressiveJackpot=", command<ProgramNameInitSignalCommand>},
    {"@HideOnce", command<HideRaraClipCommand, true>},
    {"@hide_once", command<HideRaraClipCommand, true>},
    {"@Show", command<ShowRaraClipCommand>},
    {"@Hide", command<HideRaraClipCommand>},
    {"@RemoveAll", commands<&RemoveAllCommand::shared>},
    {"@StageFront_", command<StageFrontCommand>},
    {"@complete", commands<&DispatchEventCommand::complete>},
    {"@sdc", commands<&StopCommand::shared, &DispatchEventCommand::complete>},
    {"@done", commands<&RemoveAllCommand::shared, &DispatchEventCommand::complete>},
    {"@blank", commands<&RemoveAllCommand::shared>},
    {"@rotate_right ", commands<[](Text label) { return RotateCommand::fromLabel(label); }>},
    {"@rotate_left ", commands<[](Text label) { return RotateCommand::fromLabel(label, false); }>},
    {"@SmartButton", commands<&InitSmartButtonCommand2::shared>,
        [](const Text& label) { return label == "@SmartButton"; }},
    {"@listen_to ", command<ListenToCommand>},
    {"@signal ", commands<&RaraClipSharedSignalDispatchCommand::fromLabel>},
    {"@PauseGameSounds", command<ChangeGameSoundsCommand, ChangeGameSoundsCommand::PAUSE>},
    {"@ResumeGameSounds", command<ChangeGameSoundsCommand, ChangeGameSoundsCommand::RESUME>},
    {"@InitialText ", commands<&TemplateTextCommand::fromFrameLabel>},
    {"@Template ", commands<&TemplateTextCommand::fromFrameLabel>},
    {"@FullScreenPopup", command<FullScreenPopupCommand>},
    {"@hide_all_behind_popup", command<FullScreenPopupCommand>},
    {"[", setProperty, [](const Text& label) { return label.endsWith("]") && label.contains("="); }},
    {"@set ", commands<&SetVariableCommand::fromSetDirective>},
    {"@CoinsLauncherTarget", commands<&CoinsLauncherTargetCommand::fromFrameLabel>},
    {"@AttachToComponent", commands<&AttachToComponentCommand::fromFrameLabel>},
    {"@hide ", commands<&ShowHideCommand::fromFrameLabel>},
    {"@show ", commands<&ShowHideCommand::fromFrameLabel>},
    {"@enable ", commands<&EnableDisableCommand::fromFrameLabel>},
    {"@disable ", commands<&EnableDisableCommand::fromFrameLabel>},
    {"@moveToFront", command<MoveToFrontCommand>},
    {"@moveToBack", command<MoveToBackCommand>},
    {"@moveToCenter", command<MoveToCenterCommand>},
    {"@switch_by", commands<&SwitchByCommand::fromFrameLabel>},
    {"@responsive_by", commands<&ResponsiveByCommand::fromFrameLabel>},
    {"@XClipName=", commands<&SetVariableCommand::fromSetClipNameDirective>},
    {"@Init ", command<ViewInitRequestCommand>},
    {"@open_popup ", command<OpenPopupCommand>},
    {"@close_popup", command<ClosePopupCommand>},
    {"@VolumeMuteToggleButton ", command<VolumeMuteToggleButtonCommand>},
    {"@replace_image_with_texture_mask", command<ReplaceImageWithTextureMaskCommand>},
    {"@open_shop", command<OpenShopPopupCommand>},
    {"@ScrollPane", command<ScrollPaneCommand>},
    {"@PagedScrollPane", command<SwipableListCommand>},
    {"@tickup ", command<TickupCommand>},
    {"@tint ", command<TintCommand>},
    {"@saturation ", commands<&SaturationCommand::fromFrameLabel>},
    {"@LayoutComponent", command<LayoutComponentCommand>},
    {"@stage_shake", command<StageShakeCommand>},
    {"@vibrate=", commands<&VibrationOnceCommand::fromFrameLabel>},
    {"@NSM ", commands<&NativeStageMessageCommand::fromFrameLabel>},
    {"@BuddyAccessory ", commands<&SwitchByCommand::byBuddyAccessory>},
    {"@app_user_profile_image ", commands<&PlayerProfileImageCommand::fromFrameLabel>},
    {"@replace_content ", commands<&ReplaceContentCommand::fromFrameLabel>},
};

static const Row* rowOf(const Text& label)
{
    std::string_view text = label.view();
    for (auto& row : kRows)
        if (text.starts_with(row.start) && row.fits(label))
            return &row;
    return nullptr;
}

void ByOstrevo::injectIfApplicable(Text label, Ref<RaraClipFrame> frame, Ref<RaraClipDefinition> definition)
{
    auto measured = stats;
    if (measured)
        measured->logStart();
    if (auto row = rowOf(label)) {
        row->apply(label, *frame, *definition);
        notifyAspectSafely<"ByOstrevo.inject">(label, frame, definition);
    }
    if (measured)
        measured->logEnded();
}
