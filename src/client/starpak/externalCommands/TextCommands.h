#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// "@Template > balance > You have {!} coins": that text field shows what it is given inside of the text.
// "@InitialText" does the same.
class TemplateTextCommand : public ExternalOrvixCommand {
    CLASS()
public:
    // Whether a field is given the same template only once.
    static inline bool IgnoreOnInstalled = true;

    static Ref<OrvixCommand> fromFrameLabel(Text label);
    TemplateTextCommand(Text instanceName, Text templateText);

    PROPERTY const Text& instanceName() const { return _instanceName; }
    PROPERTY const Text& templateText() const { return _templateText; }

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _instanceName, _templateText;
    // Where the clip keeps the template that the field has.
    Text _key;
};

// "@tickup panel.prize 2": the number in that field of a bitmap font counts up from 0, in 2 seconds.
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
