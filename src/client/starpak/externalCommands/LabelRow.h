#pragma once

#include "starpak/definition/starclip/RaraClipDefinition.h"

// A row in a table of frame labels: which labels it applies to, and what it does with them. See ByOstrevo.cpp for
// examples.
struct LabelRow {
    using Apply = void (*)(const Text& label, RaraClipFrame& frame, RaraClipDefinition& definition);

    std::string_view start;
    Apply apply;
    // A further condition that a label must meet, so that this row applies to it.
    bool (*fits)(const Text& label) = [](const Text&) { return true; };
};

// Adds a command of this class to the frame. The command's constructor gets the label, if it takes one, and these
// arguments.
template <class Command, auto... arguments> void command(const Text& label, RaraClipFrame& frame, RaraClipDefinition&)
{
    if constexpr (std::constructible_from<Command, Text, decltype(arguments)...>)
        frame.addCommand(make<Command>(label, arguments...));
    else
        frame.addCommand(make<Command>(arguments...));
}

// Adds commands to the frame. Each of the functions in `makers` creates one of them.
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
