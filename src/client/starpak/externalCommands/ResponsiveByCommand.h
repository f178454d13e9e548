#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// "@responsive_by popup": the buttons in the clip belong to that group, and whoever starts something that nobody may
// disturb switches them all off:
//
//     ResponsiveByCommand::disableResponsiveMain();
//
// Without a name the group is "main". Clips that are not on the stage at that time are not told.
class ResponsiveByCommand : public ExternalOrvixCommand {
    CLASS()
public:
    static Ref<OrvixCommand> fromFrameLabel(Text label);
    explicit ResponsiveByCommand(Text groupName) : _groupName(std::move(groupName)) {}

    // The same from code.
    static void listenToResponsive(Ref<RaraClip> clip, Text groupName = "main");
    static void listenToResponsiveMain(Ref<RaraClip> clip) { listenToResponsive(clip); }

    static void setResponsive(Text groupName, bool responsive);
    static void enableResponsiveMain() { setResponsive("main", true); }
    static void disableResponsiveMain() { setResponsive("main", false); }
    // For the steps of tasks.
    static Function<void()> setResponsiveFunction(Text groupName, bool responsive);
    // The group that the clip's client property "responsive_by_name" names. Nothing for null, and for a clip with the
    // label "$ignore_responsive_by".
    static void callResponsiveFrom(Ref<RaraClip> clip, bool responsive);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _groupName;
};
