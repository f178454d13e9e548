#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// Sends the clip to a label when something happens for the first time, or every time if the command ends with "always".
//
//     "@listen_to signal bigWin"                a shared signal            plays from "#OnSignal_bigWin"
//     "@listen_to aspect SmartButton.clicked"   a hook of the program      plays from "#OnAspect_SmartButton.clicked"
//     "@listen_to close"                        a button in the clip       plays from "close_Clicked"
//     "@listen_to level"                        a text field in the clip   stops at "level_7", else "level_OtherText"
class ListenToCommand : public ExternalOrvixCommand {
    CLASS()
public:
    static constexpr int SIGNAL = 0, COMPONENT = 1, ASPECT = 2;

    explicit ListenToCommand(Text label);
    PROPERTY bool once() const { return _once; }

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _label;
    int _kind = COMPONENT;
    Text _name;
    bool _once = true;
};
