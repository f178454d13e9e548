#pragma once

#include "starpak/definition/starscript/clazz/SvmFunction.h"
#include "starpak/definition/starscript/vm/Interpreter.h"

// Compiles the statements and expressions of a function into instructions.
class Coder {
public:
    static constexpr int NOWHERE = Instruction::NOWHERE;

    explicit Coder(FunctionCode& code);
    // function() compiles the whole function. result() compiles code that returns the value of a single expression.
    void function();
    void result(Expression& expression);

    // ---- Values ----

    // Adds a constant to the code and returns its register. The number is negative until everything is compiled.
    int constant(Value value);
    // Returns a register for a temporary value, which is free again at the end of the scope.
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
    // Returns the register with the value. Variables and constants are used where they are, and not copied.
    int valueOf(const Ref<Expression>& expression);
    // Returns the register with the value of `expression`, which is needed after `next` has been computed. If `next`
    // could change the value, it is copied to another register first.
    int valueBefore(const Ref<Expression>& expression, const Ref<Expression>& next)
    {
        return valueBefore(expression, isQuiet(next));
    }
    int valueBefore(const Ref<Expression>& expression, const Ref<Expressions>& next)
    {
        return valueBefore(expression, areQuiet(next));
    }
    // Computes the values into consecutive registers, and returns the first one.
    int valuesOf(const Ref<Expressions>& expressions);
    // Stores the arguments of a call in FunctionCode::arguments. Returns their index there, for Instruction::more.
    int arguments(const Ref<Expressions>& expressions);
    // Returns whether the expression can be evaluated without running any other code.
    bool isQuiet(const Ref<Expression>& expression) const;
    bool areQuiet(const Ref<Expressions>& expressions) const;

    // Returns the register of a variable that is certainly declared at this point. Otherwise returns NOWHERE.
    int variable(const Text& name) const;
    // Notes that the function looks up variables by name while it runs.
    void askForVariables() { _code.asksForVariables = true; }
    void declare(const Text& name, Ref<ClassType> type, int value);
    void move(int to, int from);
    void assign(const Ref<Expression>& target, Operator operation, const Ref<Expression>& value);
    // Adds an instruction that calls apply() with the values of the operands.
    void apply(ScriptNode& node, const Ref<Expressions>& operands, int to = NOWHERE);
    void fail(const Text& message);
    void combine(Operator operation, int to, int a, int b);
    // Implements Expression::codeStore(). `read` and `write` add the instructions that get and set the value.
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
    // Adds a jump. Its target is set later, with aim().
    void jump(Jumps& jumps, Instruction instruction);
    void jump(Jumps& jumps) { jump(jumps, {.step = Interpreter::jump}); }
    void jumpIf(bool when, const Ref<Expression>& condition, Jumps& jumps);
    void jumpBack(size_t to) { add({.step = Interpreter::jump, .more = int(to) - int(here())}); }
    void jumpBackIf(const Ref<Expression>& condition, size_t to);
    // Makes the jumps lead to the next instruction.
    void aim(const Jumps& jumps) { aim(jumps, here()); }
    // Completes a try statement by storing its end in its first instruction.
    void endTry(size_t start) { _code.instructions[start].a = int(here() - start); }

    // Compiles statements that may be skipped, so that their variables are not certainly declared afterwards.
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
    // A statement that can be left with "break" and, if it is a loop, with "continue".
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
    // Compiles the statements in a try, which run in a separate loop of the interpreter. The jump at their end is added
    // to `after`.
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
    // Completes the code: assigns registers to the constants, after those of all other values.
    void finish();

    FunctionCode& _code;
    std::vector<bool> _declared;
    int _used;
    int _tries = 0;
    Breakable* _breakable = nullptr;
};
