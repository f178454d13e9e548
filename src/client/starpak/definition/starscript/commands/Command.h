#pragma once

#include "starpak/definition/starscript/ScriptNode.h"

class Coder;

// A statement.
class Command : public ScriptNode {
    CLASS()
public:
    ~Command() override;

    // Writes its instructions.
    UNLISTED virtual void code(Coder& coder);

    // As it would stand in the source; error reports quote it.
    Text toString() const override;
    PROPERTY Text codeText() const { return toString(); }

    // 0 when the package does not tell.
    int sourceLine = 0;
};

using Statements = List<Ref<Command>>;

// "{ a(); b(); }"
Text blockText(const Ref<Statements>& commands);
