#pragma once

#include "starpak/definition/starscript/ScriptNode.h"

class Coder;

// A statement of a script.
class Command : public ScriptNode {
    CLASS()
public:
    ~Command() override;

    // Compiles the statement. Adds its instructions to the code of the function.
    UNLISTED virtual void code(Coder& coder);

    // Returns the statement as it is written in a script. Error reports contain it.
    Text toString() const override;
    PROPERTY Text codeText() const { return toString(); }

    // The line in the source file, or 0 if it isn't known.
    int sourceLine = 0;
};

using Statements = List<Ref<Command>>;

// Returns the statements as they are written in a script, such as "{ a(); b(); }".
Text blockText(const Ref<Statements>& commands);
