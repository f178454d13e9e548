#pragma once

#include "starpak/definition/starscript/commands/Command.h"
#include "starpak/definition/starscript/expressions/Expression.h"

class SvmIfCommand : public Command {
    CLASS()
public:
    Ref<Expression> condition;
    Ref<Statements> commands = make<Statements>();
    Ref<Statements> otherwise = make<Statements>();
    UNLISTED void code(Coder& coder) override;
    Text toString() const override;
};

class SvmSwitchCase : public Command {
    CLASS()
public:
    // The value for which the statements run. Null for the default case.
    Ref<Expression> value;
    Ref<Statements> commands = make<Statements>();
    UNLISTED void code(Coder& coder) override;
    Text toString() const override;
};

// Runs the statements from the matching case on, up to a break.
class SvmSwitchCommand : public Command {
    CLASS()
public:
    Ref<Expression> value;
    Ref<List<Ref<SvmSwitchCase>>> cases = make<List<Ref<SvmSwitchCase>>>();
    UNLISTED void code(Coder& coder) override;
    Text toString() const override;
};

class ReturnCommand : public Command {
    CLASS()
public:
    Ref<Expression> value;
    UNLISTED void code(Coder& coder) override;
    Text toString() const override;
};

class ThrowCommand : public Command {
    CLASS()
public:
    Ref<Expression> value;
    UNLISTED void code(Coder& coder) override;
    UNLISTED Value apply(FunctionInvocationContext& context, Values operands) override;
    Text toString() const override;
};

class TryCommand : public Command {
    CLASS()
public:
    Ref<Statements> commands = make<Statements>();
    // The name of the variable that holds the error. Null if errors are not caught.
    Text errorName;
    Ref<Statements> onError = make<Statements>();
    // The statements after "finally", which always run.
    Ref<Statements> atEnd = make<Statements>();
    UNLISTED void code(Coder& coder) override;
    Text toString() const override;

    // Returns the value for the variable that holds the error.
    UNLISTED static Value caught(const std::exception& exception);

private:
    void codeWithCatch(Coder& coder);
};

// Thrown when a script throws a value that isn't an error.
class ThrownValue : public Error {
public:
    explicit ThrownValue(Value value) : Error(value.toText()), value(std::move(value)) {}
    const Value value;
};
