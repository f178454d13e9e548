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
    // Null for the default.
    Ref<Expression> value;
    Ref<Statements> commands = make<Statements>();
    UNLISTED void code(Coder& coder) override;
    Text toString() const override;
};

// Runs from the case of the value on, up to a break.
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
    // Of the variable that holds the error; null when nothing is caught.
    Text errorName;
    Ref<Statements> onError = make<Statements>();
    // Runs in any case.
    Ref<Statements> atEnd = make<Statements>();
    UNLISTED void code(Coder& coder) override;
    Text toString() const override;

    // What the variable is to hold.
    UNLISTED static Value caught(const std::exception& exception);

private:
    void codeWithCatch(Coder& coder);
};

// What a script has thrown that is no error.
class ThrownValue : public Error {
public:
    explicit ThrownValue(Value value) : Error(value.toText()), value(std::move(value)) {}
    const Value value;
};
