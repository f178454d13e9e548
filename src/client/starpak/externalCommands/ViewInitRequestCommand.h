#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// Lets code take over a clip of a package. The artwork contains a label such as "@Init CurrencyView coins". The
// function that is registered as "CurrencyView" gets the clip when it shows that frame for the first time.
//
//     ViewInitRequestCommand::register_("CurrencyView", &CurrencyView::initByRaraClip);
class ViewInitRequestCommand : public ExternalOrvixCommand {
    CLASS()
public:
    // The client properties in which a clip with the label "@Init Name a b c" stores the words "a", "b" and "c".
    static constexpr const char* ARG_0 = "$_Init_Arg_0";
    static constexpr const char* ARG_1 = "$_Init_Arg_1";
    static constexpr const char* ARG_2 = "$_Init_Arg_2";

    // register_() adds a callback for the clips whose label "@Init ..." contains this name, and unRegister() removes
    // it. Callbacks stay registered until the application restarts.
    static void register_(Text entityName, Function<void(Ref<RaraClip>)> callback);
    static void unRegister(Text entityName, Function<void(Ref<RaraClip>)> callback);

    explicit ViewInitRequestCommand(Text label);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _eventName;
    Text _arguments[3];
};

// Lets code take over a clip with the label "@TimeProgressiveJackpot=name". The name becomes the clip's client property
// "programName".
class ProgramNameInitSignalCommand : public ExternalOrvixCommand {
    CLASS()
public:
    explicit ProgramNameInitSignalCommand(Text label);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _programName, _eventName;
};
