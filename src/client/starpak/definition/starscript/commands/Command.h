#pragma once

#include "starpak/definition/starscript/ScriptNode.h"

class FunctionInvocationContext;

// How a statement has ended. What a return gives stands in the context.
enum class Completion : uint8_t { Normal, Break, Continue, Return };

// A statement.
class Command : public ScriptNode {
    CLASS()
public:
    ~Command() override;

    UNLISTED virtual Completion execute(FunctionInvocationContext& context);
    // Runs them in order, up to the first that does not end normally.
    UNLISTED static Completion runAll(const Ref<List<Ref<Command>>>& commands, FunctionInvocationContext& context);

    // As it would stand in the source; error reports quote it.
    Text toString() const override;
    PROPERTY Text codeText() const { return toString(); }

    // 0 when the package does not tell.
    int sourceLine = 0;
};

using Statements = List<Ref<Command>>;

// "{ a(); b(); }"
Text blockText(const Ref<Statements>& commands);
