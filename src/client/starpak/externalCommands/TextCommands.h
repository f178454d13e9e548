#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// "@Template > balance > You have {!} coins" makes the text field "balance" insert its texts into this template.
// "@InitialText" does the same.
class TemplateTextCommand : public ExternalOrvixCommand {
    CLASS()
public:
    // Whether the command does nothing if the text field already has the same template.
    static inline bool IgnoreOnInstalled = true;

    static Ref<OrvixCommand> fromFrameLabel(Text label);
    TemplateTextCommand(Text instanceName, Text templateText);

    PROPERTY const Text& instanceName() const { return _instanceName; }
    PROPERTY const Text& templateText() const { return _templateText; }

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _instanceName, _templateText;
    // The client properties in which the clip stores the last template, and the text field that got it.
    Text _key, _fieldKey;
};

// "@tickup panel.prize 2" counts up the number in this text field from 0 in 2 seconds. The field must have a bitmap
// font.
class TickupCommand : public ExternalOrvixCommand {
    CLASS()
public:
    explicit TickupCommand(Text label);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _path;
    int _durationSeconds;
};
