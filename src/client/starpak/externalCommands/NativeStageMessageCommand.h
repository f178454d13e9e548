#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// "@NSM text" shows a short notice to developers, which helps to follow what a clip does.
class NativeStageMessageCommand : public ExternalOrvixCommand {
    CLASS()
public:
    explicit NativeStageMessageCommand(Text text = nullptr) : _text(std::move(text)) {}
    static Ref<NativeStageMessageCommand> fromFrameLabel(Text label);

    PROPERTY const Text& text() const { return _text; }
    PROPERTY void setText(Text text) { _text = std::move(text); }

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _text;
};
