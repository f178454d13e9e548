#pragma once

#include "starpak/definition/starscript/clazz/SvmFunction.h"
#include "starpak/definition/starscript/vm/Interpreter.h"

// Turns statements and expressions into the instructions of a function.
class Coder {
public:
    static constexpr int NOWHERE = Instruction::NOWHERE;

    explicit Coder(FunctionCode& code);
    // The whole function, or an expression that stands alone.
    void function();
    void result(Expression& expression);

    // ---- Values ----

    // Below 0, until all is written.
    int constant(Value value);
    // A place for what is computed, up to the end of the scope.
    int temporary() { return temporaries(1); }
    int temporaries(int count);
    struct Scope {
        explicit Scope(Coder& coder) : coder(coder), used(coder._used) {}
        Scope(const Scope&) = delete;
        ~Scope() { coder._used = used; }
        Coder& coder;
        const int used;
    };

    void put(const Ref<Expression>& expression, int to);
    // Where the value is for the next instruction: a variable and a constant are not moved for it.
    int valueOf(const Ref<Expression>& expression);
    // The same, if the other expressions are evaluated before that instruction.
    int valueBefore(const Ref<Expression>& expression, const Ref<Expression>& next)
    {
        return valueBefore(expression, isQuiet(next));
    }
    int valueBefore(const Ref<Expression>& expression, const Ref<Expressions>& next)
    {
        return valueBefore(expression, areQuiet(next));
    }
    // At places that follow each other.
    int valuesOf(const Ref<Expressions>& expressions);
    // For the field "more" of a call.
    int arguments(const Ref<Expressions>& expressions);
    // Whether evaluating it runs no other code.
    bool isQuiet(const Ref<Expression>& expression) const;
    bool areQuiet(const Ref<Expressions>& expressions) const;

    // The place of a variable that surely is declared here, else NOWHERE.
    int variable(const Text& name) const;
    // Whoever looks for variables by name must find out which are declared.
    void askForVariables() { _code.asksForVariables = true; }
    void declare(const Text& name, Ref<ClassType> type, int value);
    void move(int to, int from);
    void assign(const Ref<Expression>& target, Operator operation, const Ref<Expression>& value);
    // Has the node do it, with the values of those.
    void apply(ScriptNode& node, const Ref<Expressions>& operands, int to = NOWHERE);
    void fail(const Text& message);
    void combine(Operator operation, int to, int a, int b);
    // What Expression::codeStore() does, once it is known how the place is read and written.
    template <class Read, class Write>
    void store(Operator operation, const Ref<Expression>& operand, int to, bool answerOld, Read read, Write write)
    {
        if (operation == Operator::None)
            return write(valueOf(operand));
        const int old = temporary(), changed = temporary();
        read(old);
        if (operand) {
            combine(operation, changed, old, valueOf(operand));
            return write(changed);
        }
        add({.step = Interpreter::toNumber, .to = old, .a = old});
        combine(operation == Operator::Increment ? Operator::Add : Operator::Subtract, changed, old, constant(1));
        write(changed);
        if (to != NOWHERE)
            move(to, answerOld ? old : changed);
    }

    // ---- Statements and jumps ----

    using Jumps = std::vector<size_t>;

    void statements(const Ref<Statements>& commands);
    void add(Instruction instruction) { _code.instructions.push_back(instruction); }
    size_t here() const { return _code.instructions.size(); }
    // Its aim comes later.
    void jump(Jumps& jumps, Instruction instruction);
    void jump(Jumps& jumps) { jump(jumps, {.step = Interpreter::jump}); }
    void jumpIf(bool when, const Ref<Expression>& condition, Jumps& jumps);
    void jumpBack(size_t to) { add({.step = Interpreter::jump, .more = int(to) - int(here())}); }
    void jumpBackIf(const Ref<Expression>& condition, size_t to);
    // At what comes next.
    void aim(const Jumps& jumps) { aim(jumps, here()); }
    // Tells a try where all of it ends.
    void endTry(size_t start) { _code.instructions[start].a = int(here() - start); }

    // Statements that may be passed over: what they declare is not sure to be declared afterwards.
    template <std::invocable F> void block(F code)
    {
        const auto declared = _declared;
        code();
        _declared = declared;
    }
    void block(const Ref<Statements>& commands)
    {
        block([&] { statements(commands); });
    }
    // What may be left by a break, and a loop by a continue too.
    struct Breakable {
        Breakable(Coder& coder, bool isLoop)
            : coder(coder), isLoop(isLoop), outer(coder._breakable), tries(coder._tries)
        {
            coder._breakable = this;
        }
        Breakable(const Breakable&) = delete;
        ~Breakable() { coder._breakable = outer; }
        Coder& coder;
        const bool isLoop;
        Breakable* const outer;
        const int tries;
        Jumps breaks, continues;
    };
    void breakOrContinue(bool isBreak);
    // Statements that run by themselves within a try, and where they go on.
    template <class F> void tried(F code, Jumps& after)
    {
        ++_tries;
        code();
        --_tries;
        jump(after, {.step = Interpreter::leave});
    }

private:
    int valueBefore(const Ref<Expression>& expression, bool isNextQuiet);
    void aim(const Jumps& jumps, size_t to);
    // Gives the constants their places behind all others.
    void finish();

    FunctionCode& _code;
    std::vector<bool> _declared;
    int _used;
    int _tries = 0;
    Breakable* _breakable = nullptr;
};
