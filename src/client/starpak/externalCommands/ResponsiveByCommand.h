#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// "@responsive_by popup" adds the buttons in the clip to the group "popup". Code that mustn't be interrupted disables a
// whole group:
//
//     ResponsiveByCommand::disableResponsiveMain();
//
// Without a name, the group is "main". Clips that aren't on the stage at that time are not affected.
class ResponsiveByCommand : public ExternalOrvixCommand {
    CLASS()
public:
    static Ref<OrvixCommand> fromFrameLabel(Text label);
    explicit ResponsiveByCommand(Text groupName) : _groupName(std::move(groupName)) {}

    // Adds the buttons in the clip to the group, as the frame label does.
    static void listenToResponsive(Ref<RaraClip> clip, Text groupName = "main");
    static void listenToResponsiveMain(Ref<RaraClip> clip) { listenToResponsive(clip); }

    static void setResponsive(Text groupName, bool responsive);
    static void enableResponsiveMain() { setResponsive("main", true); }
    static void disableResponsiveMain() { setResponsive("main", false); }
    // Returns a function that enables or disables the buttons of this group. It can be used as a step of a task.
    static Function<void()> setResponsiveFunction(Text groupName, bool responsive);
    // Enables or disables the buttons of the group that is named in the clip's client property "responsive_by_name".
    // Does nothing if the clip is null or has the label "$ignore_responsive_by".
    static void callResponsiveFrom(Ref<RaraClip> clip, bool responsive);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _groupName;
};
