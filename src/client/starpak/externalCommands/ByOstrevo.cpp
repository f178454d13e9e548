/*
 * Translates the labels of frames into commands and properties. injectIfApplicable() looks for the
 * first row whose start and condition fit the label, and lets that row change the frame or the
 * clip's definition. The rows stand in a list of tables, with the built-in one first and those
 * from addLabels() behind it, so the order of the rows decides which meaning a label gets. Upper
 * and lower case count: "@Hide" and "@hide clip" lead to different commands. A label without a row
 * changes nothing.
 */
#include "starpak/externalCommands/ByOstrevo.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/NumberUtils.h"
#include "services/TimedFeatureStats.h"
#include "starpak/definition/starclip/commands/EventCommands.h"
#include "starpak/definition/starclip/commands/GotoFrameCommand.h"
#include "starpak/definition/starclip/commands/SetVariableCommand.h"
#include "starpak/externalCommands/ButtonCommands.h"
#include "starpak/externalCommands/ComponentCommands.h"
#include "starpak/externalCommands/ContentCommands.h"
#include "starpak/externalCommands/DisplayCommands.h"
#include "starpak/externalCommands/GlobalFrameCommands.h"
#include "starpak/externalCommands/LabelRow.h"
#include "starpak/externalCommands/ListenToCommand.h"
#include "starpak/externalCommands/NativeStageMessageCommand.h"
#include "starpak/externalCommands/ResponsiveByCommand.h"
#include "starpak/externalCommands/SoundCommands.h"
#include "starpak/externalCommands/StageShakeCommand.h"
#include "starpak/externalCommands/SwitchByCommand.h"
#include "starpak/externalCommands/TextCommands.h"
#include "starpak/externalCommands/VibrationOnceCommand.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/externalCommands/WaitCommands.h"

// Handles labels such as "::name::". The command goes to the first frame of the clip, whichever
// frame has the label, and it receives the label with its colons.
static void registerGlobalFrame(const Text& label, RaraClipFrame&, RaraClipDefinition& definition)
{
    definition.addCommandToFirstFrame(make<GlobalFrameRegistrationCommand>(label));
}

// Chooses the type of a property from its spelling: 12 becomes a number, true a boolean, and red
// stays a text. Quotes force a text, so "12" in quotes isn't a number. They must therefore be
// tested first.
static Value valueOf(const Text& text)
{
    // The length is tested because a single quotation mark both starts and ends with one, but
    // encloses nothing.
    if (text.length() > 1 && text.startsWith("\"") && text.endsWith("\""))
        return text.substring(1, text.length() - 1);
    if (NumberUtils::isNumber(text))
        return wholeNumber(text.view());
    if (text == "true" || text == "false")
        return text == "true";
    return text;
}

// Handles labels such as [speed = 12], which sets "speed" to the number 12 for the whole
// definition, not just for this frame. The row's condition ensures that the label ends with a
// bracket and contains an equals sign, and the positions below rely on both.
static void setProperty(const Text& label, RaraClipFrame&, RaraClipDefinition& definition)
{
    // The first equals sign separates name and value, so [a=b=c] sets "a" to the text "b=c".
    int equals = label.indexOf("=");
    // The value is trimmed before valueOf() removes the quotes, so spaces outside the quotes are
    // dropped and those inside are kept.
    definition.setClientProperty(
        label.substring(1, equals).trim(), valueOf(label.substring(equals + 1, label.length() - 1).trim()));
}

// ---- The labels. The first row that fits is the one: "@hide_once" must come before "@hide" ----

static constexpr LabelRow kLabels[] = {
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
    {"[", setProperty, [](const Text& label) { return label.endsWith("]") && label.contains("="); }},
    {"@set ", commands<&SetVariableCommand::fromSetDirective>},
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
    {"@replace_image_with_texture_mask", command<ReplaceImageWithTextureMaskCommand>},
    {"@ScrollPane", command<ScrollPaneCommand>},
    {"@PagedScrollPane", command<SwipableListCommand>},
    {"@tickup ", command<TickupCommand>},
    {"@tint ", command<TintCommand>},
    {"@saturation ", commands<&SaturationCommand::fromFrameLabel>},
    {"@stage_shake", command<StageShakeCommand>},
    {"@vibrate=", commands<&VibrationOnceCommand::fromFrameLabel>},
    {"@NSM ", commands<&NativeStageMessageCommand::fromFrameLabel>},
    {"@BuddyAccessory ", commands<&SwitchByCommand::byBuddyAccessory>},
    {"@replace_content ", commands<&ReplaceContentCommand::fromFrameLabel>},
};

// The list is created on first use, so addLabels() can be called at any time, even while static
// objects are being initialised. The built-in rows are in it from the start and stay in front.
static std::vector<std::span<const LabelRow>>& tables()
{
    static auto& tables = *new std::vector<std::span<const LabelRow>>{kLabels};
    return tables;
}

// Only the span is stored, not the rows, so the array must exist for as long as labels are looked
// up. The new rows are searched last: a row for "@stopwatch" would not be reached, because "@stop"
// already fits such a label.
void ByOstrevo::addLabels(std::span<const LabelRow> labels) { tables().push_back(labels); }

// Returns the first row that fits, or null. The pointer leads into the table's own array, so it
// stays valid when addLabels() extends the list.
static const LabelRow* rowOf(const Text& label)
{
    std::string_view text = label.view();
    for (auto table : tables())
        for (auto& row : table)
            if (text.starts_with(row.start) && row.fits(label))
                return &row;
    return nullptr;
}

void ByOstrevo::injectIfApplicable(Text label, Ref<RaraClipFrame> frame, Ref<RaraClipDefinition> definition)
{
    // The copy ensures that the start and the end are logged to the same object, even if `stats`
    // is changed while the row is applied.
    auto measured = stats;
    if (measured)
        measured->logStart();
    if (auto row = rowOf(label)) {
        row->apply(label, *frame, *definition);
        // Aspects are told after the row has been applied, so they find its changes already made.
        // They hear nothing of labels without a row.
        notifyAspect<"ByOstrevo.inject">(label, frame, definition);
    }
    // The measured time includes the search, the row and the aspects, and labels that have no row
    // are measured as well.
    if (measured)
        measured->logEnded();
}
