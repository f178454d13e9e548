#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// How code takes over a clip that a package brings: the art says "@Init CurrencyView coins", and whoever has registered
// "CurrencyView" gets the clip, once, when it first shows that frame.
//
//     ViewInitRequestCommand::register_("CurrencyView", &CurrencyView::initByRaraClip);
class ViewInitRequestCommand : public ExternalOrvixCommand {
    CLASS()
public:
    // Client properties of the clip: up to three words behind the name.
    static constexpr const char* ARG_0 = "$_Init_Arg_0";
    static constexpr const char* ARG_1 = "$_Init_Arg_1";
    static constexpr const char* ARG_2 = "$_Init_Arg_2";

    // For this run of the application: a restart drops all of them.
    static void register_(Text entityName, Function<void(Ref<RaraClip>)> callback);
    static void unRegister(Text entityName, Function<void(Ref<RaraClip>)> callback);

    explicit ViewInitRequestCommand(Text label);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _eventName;
    Text _arguments[3];
};

// The same for "@TimeProgressiveJackpot=name". The name is the client property "programName" of the clip.
class ProgramNameInitSignalCommand : public ExternalOrvixCommand {
    CLASS()
public:
    explicit ProgramNameInitSignalCommand(Text label);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _programName, _eventName;
};
