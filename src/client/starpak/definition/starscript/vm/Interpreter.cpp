/*
 * Runs the code of script functions: a loop calls an instruction's step function, which works on
 * the registers of the innermost call and returns the instruction to run next, or null to stop. A
 * script function that calls another usually stays in the same loop: ScriptRun is pointed at the
 * new call, and giveBack() points it back through `caller` and `calledAt`. The inner parts of try
 * statements get a loop of their own, where errors and jumps out of them are stopped. Common cases
 * with plain values and filled caches are handled directly, while the rest goes to slower
 * functions.
 */
#include "starpak/definition/starscript/vm/Interpreter.h"

#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/ScriptVerbose.h"
#include "starpak/definition/starscript/commands/Branches.h"
#include "starpak/definition/starscript/commands/Loops.h"
#include "starpak/definition/starscript/expressions/Names.h"
#include "starpak/definition/starscript/expressions/Operators.h"
#include "starpak/definition/starscript/vm/SvmClassInstance.h"
#include "starpak/definition/starscript/vm/SvmStackTrace.h"
#include "starpak/definition/starscript/vm/ValueMembers.h"

// ---- The beginning and the end of a call ----

[[gnu::noinline]] static void makeContext(SvmStackFrame& frame)
{
    // The frame keeps its context for later calls, so this runs only if there is none yet or if
    // the old one is still in use. The frame is already on the stack at this point, so the
    // position includes it, and finish() relies on that when it subtracts one.
    frame.context = make<FunctionInvocationContext>();
    frame.context->frame = &frame;
    frame.context->position = SvmStackTrace::getCurrentPosition();
}

[[gnu::noinline]] static void trace(SvmFunction& function, bool isInner)
{
    ScriptVerbose::log("Running function '" + function.fqdn() + "'  (" + function.commands()->size() + " command(s))"
        + (isInner ? "-inner" : ""));
}

// Prepares a call. The caller must set the values of the variables afterwards.
[[gnu::always_inline]] static inline FunctionInvocationContext& newCall(
    SvmStackFrame& frame, SvmFunction* function, bool isInner)
{
    frame.function = function;
    if (ScriptVerbose::verbose && ScriptVerbose::isVerboseEnabled()) [[unlikely]]
        trace(*function, isInner);
    // With exactly one holder, the frame alone has the context, and it can be used again. More
    // holders mean that an inner function still needs the variables of an earlier call, which a
    // new call would overwrite.
    if (!frame.context || frame.context.get()->holders() != 1) [[unlikely]]
        makeContext(frame);
    return *frame.context.get();
}

// Ends a call and takes its entry off the script stack. If nobody else holds the context, its
// values are released and the next call can use it; otherwise they stay for the inner function.
// The position is set instead of being counted down: a call at position 7 leaves the stack at 6,
// even if other entries were still above it.
[[gnu::always_inline]] static inline void finish(FunctionInvocationContext& context)
{
    const int position = context.position;
    if (context.holders() == 1) [[likely]]
        context.end();
    else
        context.leaveToOthers();
    SvmStackTrace::restorePosition(position - 1);
}

Value Interpreter::run(const Ref<SvmFunction>& function, const Ref<SvmClassInstance>& classInstance,
    const Ref<FunctionInvocationContext>& sourceContext, Values arguments)
{
    // Keeps the function alive, because its class can remove it during the call.
    const Ref<SvmFunction> self = function;
    // Only the function is copied into a reference of its own. The object is passed on as a plain
    // pointer, so the caller's reference to it must last until the call has ended.
    auto& context = newCall(SvmStackTrace::push(SvmStackFrameType::FunctionFrame), self.get(), bool(sourceContext));
    try {
        context.begin(self.get(), classInstance.get(), sourceContext, arguments.size(),
            [&](size_t i) -> auto& { return arguments[i]; });
        auto& instructions = context.code().instructions;
        runFrom(context, instructions.data(), instructions.data() + instructions.size());
    } catch (...) {
        // After an error, the registers can still hold values of the broken call, so the context
        // is dropped instead of being used again. The stack position stays as it is here;
        // tryAndCatch() and tryAndFinish() set it back when they catch the error.
        context.frame->context = nullptr;
        throw;
    }
    // The result has to be taken out before finish(), because from then on the context belongs to
    // the next call that uses this frame.
    Value result = std::move(context.result);
    finish(context);
    return result;
}

Value Interpreter::evaluate(
    const Ref<FunctionCode>& code, const Ref<SvmClassInstance>& classInstance, SvmFunction* function)
{
    // Makes sure that the stack doesn't overflow, because the initial value of a field can create another object of the
    // same class.
    SvmStackTrace::requireStack();
    // This context isn't part of a stack frame, so its `frame` stays null and finish() must not be
    // called for it. That works because it is the base of its run: giveBackAny() only stores the
    // result there, and the error handling in runFrom() stops before it.
    auto context = make<FunctionInvocationContext>(nullptr, classInstance);
    context->begin(code, function);
    runFrom(*context, code->instructions.data(), code->instructions.data() + code->instructions.size());
    return context->result;
}

// ---- The loop ----

// The innermost call and its values, on which the instructions work.
struct ScriptRun {
    // A run starts in its base call and ends with it. Calls made in between change `context`, but
    // `base` stays, so that a return from the base can be told from a return to a calling script.
    explicit ScriptRun(FunctionInvocationContext& base) : base(base) { goTo(base); }
    void goTo(FunctionInvocationContext& next)
    {
        // Both must change together. If `values` still pointed to the registers of the other call,
        // the next instruction would read and write the wrong variables.
        context = &next;
        values = next.registers();
    }

    FunctionInvocationContext& base;
    FunctionInvocationContext* context;
    Value* values;
    // The first and the last of the instructions that are running, and the target if they were left by a jump.
    const Instruction *first = nullptr, *end = nullptr, *left = nullptr;
    // The number of rounds of loops. Only every fourth round changes LoopRounds::count, which would slow down each one.
    uint32_t rounds = 0;
};

constexpr uint32_t kRoundsBetweenChecks = 4;

// Counts the rounds of all loops during one call from the application, including those in functions that are called.
class LoopRounds {
public:
    LoopRounds()
    {
        // Only the outermost run starts at zero. If a script calls a function of the application
        // that runs a script again, `_runs` goes from 1 to 2 and the count continues, so the limit
        // can't be avoided by nesting.
        if (_runs++ == 0)
            count = 0;
    }
    ~LoopRounds() { --_runs; }
    LoopRounds(const LoopRounds&) = delete;

    static inline uint32_t count = 0;

private:
    static inline int _runs = 0;
};

// Runs from `first` until a step returns null. The loop doesn't compare with `end`, so the
// instructions themselves must finish with a return from the base call or with leave(). The result
// is null after a return, whose value is then in the context's `result`, or else the instruction
// at which a jump has left the range.
const Instruction* Interpreter::runFrom(
    FunctionInvocationContext& base, const Instruction* first, const Instruction* end)
{
    LoopRounds rounds;
    ScriptRun run(base);
    run.first = first;
    run.end = end;
    try {
        for (const Instruction* at = first; at;)
            at = at->step(run, at);
    } catch (...) {
        // Drops the contexts of the calls that this run has started, from the innermost outwards.
        // If the base has called B and B has called C, C goes first and then B. The caller is read
        // before the context is released, since it is stored in there. The base keeps its context,
        // because a try statement may continue in it.
        while (run.context != &base)
            std::exchange(run.context, run.context->caller)->frame->context = nullptr;
        throw;
    }
    // These rounds haven't been added yet. Without them, functions with short loops that call each other wouldn't
    // count.
    LoopRounds::count += run.rounds % kRoundsBetweenChecks;
    return run.left;
}

// Whether the value is a number or similar, so that no references have to be counted. Other values are handled in
// separate functions to keep the common ones short.
static bool isPlain(const Value& value) { return value.kind() < Value::Kind::Text; }
// Only the old value matters for the choice. A plain one holds no reference, so it can be
// overwritten without being released first. The new value may be of any kind, because the
// constructor copies it properly.
[[gnu::always_inline]] static inline void put(Value& to, const Value& value)
{
    if (isPlain(to)) [[likely]]
        new (&to) Value(value);
    else
        to = value;
}

static bool areIntegers(const Value& a, const Value& b)
{
    return a.kind() == Value::Kind::Integer && b.kind() == Value::Kind::Integer;
}

// Continues with this instruction. Optimised builds call it directly, while others return it to the loop, because
// otherwise a long function would fill the stack.
static const Instruction* goTo([[maybe_unused]] ScriptRun& run, const Instruction* at)
{
#ifdef __OPTIMIZE__
    return at->step(run, at);
#else
    return at;
#endif
}
// The direct call of the next step avoids the way through the loop. Steps that return `at + 1`
// instead go back to runFrom(), which looks up the next step itself.
static const Instruction* next(ScriptRun& run, const Instruction* at) { return goTo(run, at + 1); }

static Value self(FunctionInvocationContext& context)
{
    auto* object = context.instance();
    return object ? Value(object->getNativeSuperClassOrInstance()) : Value(nullptr);
}

static void noteStatement(ScriptRun& run, const Instruction* at)
{
    RaraUtils::executing(static_cast<Command*>(at->node), run.context->function());
    SvmStackTrace::setLine(at->more);
}

const Instruction* Interpreter::beginStatement(ScriptRun& run, const Instruction* at)
{
    noteStatement(run, at);
    return next(run, at);
}

// Functions and rounds of loops usually begin with this instruction, so it is executed here instead of in a separate
// step.
static const Instruction* afterBeginning(ScriptRun& run, const Instruction* at)
{
    if (at->step != Interpreter::beginStatement)
        return at;
    noteStatement(run, at);
    return at + 1;
}

[[gnu::noinline]] static const Instruction* moveAny(ScriptRun& run, const Instruction* at)
{
    run.values[at->to] = run.values[at->a];
    return at + 1;
}

// Checks both values, unlike put(), so that the copy at the end never has to count references. If
// either isn't plain, moveAny() does a normal assignment.
const Instruction* Interpreter::move(ScriptRun& run, const Instruction* at)
{
    Value& to = run.values[at->to];
    const Value& value = run.values[at->a];
    if (!isPlain(to) || !isPlain(value))
        return moveAny(run, at);
    new (&to) Value(value);
    return next(run, at);
}

// ---- Variables ----

const Instruction* Interpreter::declare(ScriptRun& run, const Instruction* at)
{
    // For this instruction, the node is the type of the variable and not a statement or
    // expression. The value is converted if the type doesn't hold it.
    run.context->declare(at->to, *static_cast<const ClassType*>(at->node), run.values[at->a]);
    return at + 1;
}

[[gnu::noinline]] static const Instruction* setAny(ScriptRun& run, const Instruction* at)
{
    run.context->variableAt(at->to).set(run.values[at->a]);
    return at + 1;
}

// Needs a variable whose declaration has run, because its type is followed without a check. A
// value that the type doesn't hold goes to setAny(), where Variable::set() converts it.
const Instruction* Interpreter::set(ScriptRun& run, const Instruction* at)
{
    Value& to = run.values[at->to];
    const Value& value = run.values[at->a];
    if (!isPlain(to) || !isPlain(value) || !run.context->typeAt(at->to).holds(value))
        return setAny(run, at);
    new (&to) Value(value);
    return next(run, at);
}

[[gnu::noinline]] static const Instruction* incrementAny(ScriptRun& run, const Instruction* at)
{
    const Variable variable = run.context->variableAt(at->to);
    // The old value is copied, since the variable changes below while the expression may still
    // need it. Something that isn't a number is converted first, so that a text can be counted up
    // too.
    const Value old = variable.value->isNumber() ? *variable.value : Value(variable.value->toNumber());
    const Value changed = combined(at->operation, old, 1);
    // Here `when` tells which value the expression has: the old one if true, the changed one if
    // false. If the variable is 5 and the operation is Add, register `a` gets 5 or 6, and the
    // variable becomes 6 in both cases.
    if (at->a != Instruction::NOWHERE)
        run.values[at->a] = at->when ? old : changed;
    variable.set(changed);
    return at + 1;
}

const Instruction* Interpreter::increment(ScriptRun& run, const Instruction* at)
{
    Value& value = run.values[at->to];
    int changed;
    // The short way is for integers whose result isn't used as a value. At 2147483647, adding 1
    // overflows, so nothing is written here and incrementAny() works it out from the unchanged
    // variable. The type needn't be checked, because an integer replaces an integer.
    if (at->a != Instruction::NOWHERE || value.kind() != Value::Kind::Integer
        || __builtin_add_overflow(value.toInt(), at->operation == Operator::Add ? 1 : -1, &changed)) [[unlikely]]
        return incrementAny(run, at);
    new (&value) Value(changed);
    return next(run, at);
}

const Instruction* Interpreter::readThis(ScriptRun& run, const Instruction* at)
{
    run.values[at->to] = self(*run.context);
    return at + 1;
}

[[gnu::noinline]] static const Instruction* readNameAny(ScriptRun& run, const Instruction* at)
{
    auto& name = *static_cast<VarExpression*>(at->node);
    auto* object = run.context->instance();
    // The order decides what a name means: a variable hides a field with the same name, and
    // readName() of the context is asked last. writeName() keeps the same order, so that reading
    // and writing reach the same place.
    if (const Variable variable = run.context->variable(name.name, name.cache))
        put(run.values[at->to], *variable.value);
    else if (auto* field = object ? object->fieldValue(name.name, name.cache.member) : nullptr)
        put(run.values[at->to], *field);
    else
        run.values[at->to] = run.context->readName(name.name, name.cache);
    return at + 1;
}

const Instruction* Interpreter::readName(ScriptRun& run, const Instruction* at)
{
    auto& cache = static_cast<VarExpression*>(at->node)->cache;
    auto* object = run.context->instance();
    Value& to = run.values[at->to];
    // The field may be used only if the cache already says that no variable has this name. With a
    // new cache, isNoVariable() returns false, so the first read takes the slow way and fills it.
    // The copy below relies on plainField() to return only fields with plain values.
    auto* field = object && run.context->isNoVariable(cache) ? object->plainField(cache.member) : nullptr;
    if (!field || !isPlain(to))
        return readNameAny(run, at);
    new (&to) Value(*field);
    return next(run, at);
}

const Instruction* Interpreter::writeName(ScriptRun& run, const Instruction* at)
{
    auto& name = *static_cast<VarExpression*>(at->node);
    auto* object = run.context->instance();
    const Value& value = run.values[at->a];
    if (const Variable variable = run.context->variable(name.name, name.cache))
        variable.set(value);
    else if (auto* field = object ? object->fieldFor(name.name, name.cache.member, value) : nullptr)
        put(*field, value);
    else
        run.context->assign(name.name, name.cache, value);
    return at + 1;
}

const Instruction* Interpreter::readVariable(ScriptRun& run, const Instruction* at)
{
    auto& name = *static_cast<VarExpression*>(at->node);
    const Variable variable = run.context->variable(name.name, name.cache);
    // A missing variable isn't an error here. The special value stays in the register and tells
    // callFound() to look for a function with this name instead.
    run.values[at->to] = variable ? *variable.value : Value::unknownMember();
    return at + 1;
}

const Instruction* Interpreter::writeItem(ScriptRun& run, const Instruction* at)
{
    // The cache is new for each item, so the name is looked up again in every round.
    NameCache cache;
    run.context->assign(static_cast<ForEachCommand*>(at->node)->name, cache, run.values[at->a]);
    return at + 1;
}

// ---- Members ----

[[gnu::noinline]] static const Instruction* getOwnAny(ScriptRun& run, const Instruction* at)
{
    auto& member = *static_cast<AssociationExpressionString*>(at->node);
    auto* object = run.context->instance();
    if (auto* field = object ? object->fieldValue(member.name, member.cache.member) : nullptr)
        put(run.values[at->to], *field);
    else
        run.values[at->to] = ValueMembers::get(*run.context, self(*run.context), member.name, member.cache);
    return at + 1;
}

// Reads a member of the script's own object. No variable can hide it, so the cache isn't asked
// about variables as in readName(). If there is no such field, getOwnAny() looks the name up as a
// member of the value of "this".
const Instruction* Interpreter::getOwn(ScriptRun& run, const Instruction* at)
{
    auto* object = run.context->instance();
    Value& to = run.values[at->to];
    auto* field =
        object ? object->plainField(static_cast<AssociationExpressionString*>(at->node)->cache.member) : nullptr;
    if (!field || !isPlain(to))
        return getOwnAny(run, at);
    new (&to) Value(*field);
    return next(run, at);
}

[[gnu::noinline]] static const Instruction* setOwnAny(ScriptRun& run, const Instruction* at)
{
    auto& member = *static_cast<AssociationExpressionString*>(at->node);
    auto* object = run.context->instance();
    const Value& value = run.values[at->a];
    // Three ways are tried in turn: writing to the field itself, then setMember() of the object,
    // and last the value that "this" stands for. Each one is used only if those before it haven't
    // taken the value.
    if (auto* field = object ? object->fieldFor(member.name, member.cache.member, value) : nullptr) [[likely]]
        put(*field, value);
    else if (!object || !object->setMember(run.context, member.name, member.cache, value))
        ValueMembers::set(*run.context, self(*run.context), member.name, member.cache, value);
    return at + 1;
}

const Instruction* Interpreter::setOwn(ScriptRun& run, const Instruction* at)
{
    auto* object = run.context->instance();
    auto& cache = static_cast<AssociationExpressionString*>(at->node)->cache.member;
    const Value& value = run.values[at->a];
    auto* field = object ? object->plainField(cache) : nullptr;
    // The order of these conditions matters: `cache.named` may be followed only after plainField()
    // has found a field. A member with a setter can't be written directly, because its setter
    // would be skipped, and neither can a value that the field's type doesn't hold.
    if (!field || !isPlain(value) || cache.named->setter || !cache.named->field
        || !cache.named->field.get()->fieldType.get()->holds(value))
        return setOwnAny(run, at);
    new (field) Value(value);
    return next(run, at);
}

const Instruction* Interpreter::getMember(ScriptRun& run, const Instruction* at)
{
    auto& member = *static_cast<AssociationExpressionString*>(at->node);
    if (auto* field = ValueMembers::findInRecord(run.values[at->a], member.name)) {
        // The value is copied before it is put into the register. If the register is the one that
        // holds the record, overwriting it can release the record, and the field with it.
        put(run.values[at->to], Value(*field));
        return at + 1;
    }
    run.values[at->to] = ValueMembers::get(*run.context, run.values[at->a], member.name, member.cache);
    return at + 1;
}

const Instruction* Interpreter::setMember(ScriptRun& run, const Instruction* at)
{
    auto& member = *static_cast<AssociationExpressionString*>(at->node);
    // In this instruction, `to` is the object whose member is set. It is read and not written, and
    // `a` is the new value.
    ValueMembers::set(*run.context, run.values[at->to], member.name, member.cache, run.values[at->a]);
    return at + 1;
}

const Instruction* Interpreter::setSuper(ScriptRun& run, const Instruction* at)
{
    auto& name = static_cast<SuperLookupExpression*>(at->node)->name;
    run.context->classInstance()->setSuperVariable(run.context, name, run.values[at->a]);
    return at + 1;
}

const Instruction* Interpreter::getAt(ScriptRun& run, const Instruction* at)
{
    run.values[at->to] = ValueMembers::at(*run.context, run.values[at->a], run.values[at->b]);
    return at + 1;
}

const Instruction* Interpreter::setAt(ScriptRun& run, const Instruction* at)
{
    // As in setMember(), `to` is the object that is changed. The key is in `b` and the new value
    // in `a`.
    ValueMembers::setAt(*run.context, run.values[at->to], run.values[at->b], run.values[at->a]);
    return at + 1;
}

const Instruction* Interpreter::removeAt(ScriptRun& run, const Instruction* at)
{
    ValueMembers::removeAt(run.values[at->a], run.values[at->b]);
    return at + 1;
}

// ---- Operators ----

const Instruction* Interpreter::add(ScriptRun& run, const Instruction* at)
{
    const Value &a = run.values[at->a], &b = run.values[at->b];
    Value& to = run.values[at->to];
    int result;
    // If anything is unusual, combine() does the whole work again, so the instruction needs its
    // `operation` even though this step can only add. For example, 2000000000 + 2000000000 doesn't
    // fit into an int and goes there. The sum is kept in a local variable until all checks have
    // passed, because `to` can be the register of an operand.
    if (!areIntegers(a, b) || __builtin_add_overflow(a.toInt(), b.toInt(), &result) || !isPlain(to)) [[unlikely]]
        return combine(run, at);
    new (&to) Value(result);
    return next(run, at);
}

const Instruction* Interpreter::subtract(ScriptRun& run, const Instruction* at)
{
    const Value &a = run.values[at->a], &b = run.values[at->b];
    Value& to = run.values[at->to];
    int result;
    if (!areIntegers(a, b) || __builtin_sub_overflow(a.toInt(), b.toInt(), &result) || !isPlain(to)) [[unlikely]]
        return combine(run, at);
    new (&to) Value(result);
    return next(run, at);
}

const Instruction* Interpreter::multiply(ScriptRun& run, const Instruction* at)
{
    const Value &a = run.values[at->a], &b = run.values[at->b];
    Value& to = run.values[at->to];
    int result;
    if (!areIntegers(a, b) || __builtin_mul_overflow(a.toInt(), b.toInt(), &result) || !isPlain(to)) [[unlikely]]
        return combine(run, at);
    new (&to) Value(result);
    return next(run, at);
}

const Instruction* Interpreter::toNumber(ScriptRun& run, const Instruction* at)
{
    // A number isn't copied, so this works only if it is already in the register `to`.
    if (!run.values[at->a].isNumber())
        run.values[at->to] = run.values[at->a].toNumber();
    return at + 1;
}

const Instruction* Interpreter::combine(ScriptRun& run, const Instruction* at)
{
    run.values[at->to] = combined(at->operation, run.values[at->a], run.values[at->b]);
    return at + 1;
}

// ---- Calls ----

// Puts the arguments next to each other, as functions outside of scripts need them.
static Values arguments(const ScriptRun& run, const Instruction* at)
{
    // The list starts with the number of arguments and the first register of the place for them,
    // followed by the register of each argument. With 2, 8, 3, 9, the value of register 3 is
    // copied to 8, while the second one is already in 9. The result points into the registers and
    // is no copy.
    const int* places = &run.context->code().arguments[size_t(at->more)];
    const int count = places[0], start = places[1];
    for (int i = 0; i < count; ++i)
        if (places[i + 2] != start + i)
            run.values[start + i] = run.values[places[i + 2]];
    return {run.values + start, size_t(count)};
}

// A lasting empty reference, so that calls without an outer function needn't create one as the
// default argument.
static const Ref<FunctionInvocationContext> kNone;

// Starts a function of a script.
static const Instruction* begin(ScriptRun& run, const Instruction* at, SvmFunction* function,
    SvmClassInstance* instance, const Ref<FunctionInvocationContext>& source = kNone)
{
    const int* places = &run.context->code().arguments[size_t(at->more)];
    const Value* values = run.values;
    auto& next = newCall(SvmStackTrace::pushCall(), function, bool(source));
    next.caller = run.context;
    next.calledAt = at;
    // The new call must be the current one before its arguments are set. If the conversion of an
    // argument throws an error, runFrom() then finds this context and drops it. The arguments are
    // still read from the registers of the caller, through `values`.
    run.context = &next;
    next.begin(
        function, instance, source, size_t(places[0]), [&](size_t i) -> const Value& { return values[places[i + 2]]; });
    // The registers are taken after begin(), because only then is the context prepared for the
    // code of this function.
    run.values = next.registers();
    return next.code().instructions.data();
}

[[gnu::noinline]] static const Instruction* callFunctionAny(
    ScriptRun& run, const Instruction* at, SvmFunction* function, SvmClassInstance* instance)
{
    return begin(run, at, function, instance);
}

// Does the same faster for the most common calls. Rare cases use the function above.
[[gnu::always_inline]] static inline const Instruction* callFunction(
    ScriptRun& run, const Instruction* at, SvmFunction* function, SvmClassInstance* instance)
{
    const int* places = &run.context->code().arguments[size_t(at->more)];
    // Only looks at the next frame without taking it, so that nothing has to be undone if
    // beginAgain() refuses. It may have copied some arguments by then, but these are plain values,
    // and begin() sets all of them again. Verbose output also needs the slow way, because only
    // newCall() writes it.
    SvmStackFrame* frame = SvmStackTrace::nextPlace();
    auto* context = frame ? frame->context.get() : nullptr;
    if (!context || ScriptVerbose::verbose
        || !context->beginAgain(function, instance, places + 2, places[0], run.values)) [[unlikely]]
        return callFunctionAny(run, at, function, instance);
    SvmStackTrace::pushCall(*frame);
    frame->function = function;
    context->caller = run.context;
    context->calledAt = at;
    run.goTo(*context);
    return goTo(run, afterBeginning(run, context->code().instructions.data()));
}

static const Instruction* callAny(ScriptRun& run, const Instruction* at, const Value& function)
{
    auto object = function.toObject();
    Object* any = object.get();
    // A closure of a script continues in the same loop, and its result is stored later, when it
    // returns. Anything else is called to its end here, so its result is stored at once.
    if (any && typeid(*any) == typeid(SvmFunctionClosure)) {
        auto& closure = static_cast<SvmFunctionClosure&>(*any);
        auto* next =
            begin(run, at, closure.svmFunction.get(), closure.classInstance.get(), closure.sourceInvocationContext);
        // The closure may be held only by `object`, which is released when this function returns,
        // before the called code has run. So the new call, which is the current one since begin(),
        // must hold the function and its object itself.
        run.context->keep();
        return next;
    }
    Text text = is<Callable>(object) ? Text() : static_cast<Expression&>(*at->node).toString();
    run.values[at->to] = ValueMembers::callFunction(function, arguments(run, at), text);
    return at + 1;
}

static const Instruction* callMemberOf(ScriptRun& run, const Instruction* at, const Value& owner)
{
    auto& member = static_cast<AssociationExpressionString&>(*at->node);
    auto object = owner.toObject();
    // An object of a script can start its function in the same loop. It needs keep() for the same
    // reason as a closure: the owner can be a temporary value that is gone before the function
    // ends.
    if (auto* script = object ? static_cast<SvmClassInstance*>(object.get()->scriptObject()) : nullptr)
        if (auto& own = script->named(member.name, member.cache.member); own.isFunction()) {
            auto* next = begin(run, at, own.function.get(), script);
            run.context->keep();
            return next;
        }
    run.values[at->to] = ValueMembers::call(*run.context, owner, member.name, member.cache, arguments(run, at));
    return at + 1;
}

static const Instruction* callNamed(ScriptRun& run, const Instruction* at)
{
    auto& name = static_cast<VarExpression&>(*at->node);
    // The arguments are put in place once and serve both attempts. If the object doesn't have the
    // member, the name is read like any other and its value is called.
    const Values given = arguments(run, at);
    Value result = run.context->instance()->callMember(run.context, name.name, name.cache, given);
    if (result.isUnknownMember())
        result = ValueMembers::callFunction(run.context->readName(name.name, name.cache), given, name.name);
    run.values[at->to] = std::move(result);
    return at + 1;
}

[[gnu::noinline]] static const Instruction* callNameAny(ScriptRun& run, const Instruction* at)
{
    auto& name = static_cast<VarExpression&>(*at->node);
    auto* object = run.context->instance();
    // A variable with this name comes before a function of the object, as in readNameAny().
    if (!object || run.context->variable(name.name, name.cache))
        return callAny(run, at, run.context->readName(name.name, name.cache));
    // The called function works on the object of the running call, which has to stay alive for
    // that call anyway, so there is no keep() here.
    if (auto& own = object->named(name.name, name.cache.member); own.isFunction()) [[likely]]
        return begin(run, at, own.function.get(), object);
    return callNamed(run, at);
}

const Instruction* Interpreter::callName(ScriptRun& run, const Instruction* at)
{
    auto& cache = static_cast<VarExpression*>(at->node)->cache;
    auto* object = run.context->instance();
    auto* own = object && run.context->isNoVariable(cache) ? object->known(cache.member) : nullptr;
    if (!own || !own->isFunction())
        return callNameAny(run, at);
    return callFunction(run, at, own->function.get(), object);
}

const Instruction* Interpreter::callFound(ScriptRun& run, const Instruction* at)
{
    const Value& found = run.values[at->a];
    // readVariable() has left either the value of a variable or the mark for "no variable" in the
    // register.
    return found.isUnknownMember() ? callName(run, at) : callAny(run, at, found);
}

[[gnu::noinline]] static const Instruction* callOwnAny(ScriptRun& run, const Instruction* at)
{
    auto& member = static_cast<AssociationExpressionString&>(*at->node);
    if (auto* object = run.context->instance())
        if (auto& own = object->named(member.name, member.cache.member); own.isFunction()) [[likely]]
            return begin(run, at, own.function.get(), object);
    return callMemberOf(run, at, self(*run.context));
}

const Instruction* Interpreter::callOwn(ScriptRun& run, const Instruction* at)
{
    auto* object = run.context->instance();
    auto* own = object ? object->known(static_cast<AssociationExpressionString*>(at->node)->cache.member) : nullptr;
    if (!own || !own->isFunction())
        return callOwnAny(run, at);
    return callFunction(run, at, own->function.get(), object);
}

// These functions copy the called value, because its variable can change during the call.
const Instruction* Interpreter::callMember(ScriptRun& run, const Instruction* at)
{
    return callMemberOf(run, at, Value(run.values[at->a]));
}
const Instruction* Interpreter::callValue(ScriptRun& run, const Instruction* at)
{
    return callAny(run, at, Value(run.values[at->a]));
}

const Instruction* Interpreter::callAt(ScriptRun& run, const Instruction* at)
{
    const Value &owner = run.values[at->a], &key = run.values[at->b];
    // A text names a member, so `object["run"](1)` is called with the object as owner. With
    // another key, as in `list[0](1)`, the item is read first and then called as a value.
    if (!key.isText())
        return callAny(run, at, ValueMembers::at(*run.context, owner, key));
    // The key can be a different text the next time, so nothing is remembered between calls.
    NameCache cache;
    run.values[at->to] = ValueMembers::call(*run.context, owner, key.toText(), cache, arguments(run, at));
    return at + 1;
}

const Instruction* Interpreter::callSuper(ScriptRun& run, const Instruction* at)
{
    auto& name = static_cast<SuperLookupExpression*>(at->node)->name;
    run.values[at->to] = run.context->classInstance()->callSuper(*run.context, name, arguments(run, at));
    return at + 1;
}

const Instruction* Interpreter::apply(ScriptRun& run, const Instruction* at)
{
    // Lets the node work out its result itself, from values that lie next to each other. Here `b`
    // is their number and not a register: with `a` = 6 and `b` = 3, the node gets the registers 6
    // to 8. Without a target register, the node still runs, but its result is dropped.
    Value result = static_cast<ScriptNode*>(at->node)->apply(*run.context, {run.values + at->a, size_t(at->b)});
    if (at->to != Instruction::NOWHERE)
        run.values[at->to] = std::move(result);
    return at + 1;
}

const Instruction* Interpreter::fail(ScriptRun& run, const Instruction* at) { throw Error(run.values[at->a].toText()); }
const Instruction* Interpreter::failMissing(ScriptRun&, const Instruction*) { throw NullError("Expression"); }

// ---- Where it goes on ----

// The maximum number of rounds in one call. No script needs that many, and they only take a few seconds. Without this
// limit, an endless loop would freeze the game.
constexpr uint32_t kMostRounds = 10'000'000;

[[gnu::noinline]] static const Instruction* checkLoops(const Instruction* next)
{
    // This is reached in every fourth round, so four rounds are added at once. From 10000000, the
    // count goes to 10000004, is set back to 10000000, and the error is thrown.
    LoopRounds::count += kRoundsBetweenChecks;
    if (LoopRounds::count > kMostRounds) {
        // The count stays at the limit, so that the next check throws this error again. Otherwise a loop that catches
        // the error would never end.
        LoopRounds::count = kMostRounds;
        throw Error("a loop of the script has no end");
    }
    YoungObjects::free();
    return next;
}

// Called at the end of each round of a loop.
static const Instruction* jumpBack(ScriptRun& run, const Instruction* next)
{
    // The first three rounds go straight on, and the fourth goes through checkLoops(). The rounds
    // left over at the end are added by runFrom(): after 7 rounds, 4 have been counted here and 3
    // are added there.
    return ++run.rounds % kRoundsBetweenChecks == 0 ? checkLoops(next) : afterBeginning(run, next);
}

static const Instruction* jumpFrom(ScriptRun& run, const Instruction* at)
{
    // The distance is signed. From instruction 10, a distance of 3 leads to 13 and simply goes on,
    // while -6 leads to 4 and counts as a round of a loop. A jump to itself counts as well, so it
    // also reaches the limit.
    const Instruction* next = at + at->more;
    return next > at ? goTo(run, next) : jumpBack(run, next);
}

const Instruction* Interpreter::jump(ScriptRun& run, const Instruction* at) { return jumpFrom(run, at); }

const Instruction* Interpreter::jumpIf(ScriptRun& run, const Instruction* at)
{
    return run.values[at->a].toBoolean() == at->when ? jumpFrom(run, at) : at + 1;
}

const Instruction* Interpreter::jumpIfLess(ScriptRun& run, const Instruction* at)
{
    const Value &a = run.values[at->a], &b = run.values[at->b];
    if (!areIntegers(a, b)) [[unlikely]]
        return jumpIfCombined(run, at);
    // With `when` set to true, 3 < 10 takes the jump, and 10 < 10 goes on with the next
    // instruction. With false, it is the other way round. Values that aren't integers are compared
    // by jumpIfCombined(), which needs `operation` for that.
    return (a.toInt() < b.toInt()) == at->when ? jumpFrom(run, at) : next(run, at);
}

const Instruction* Interpreter::jumpIfCombined(ScriptRun& run, const Instruction* at)
{
    const bool is = combined(at->operation, run.values[at->a], run.values[at->b]).toBoolean();
    return is == at->when ? jumpFrom(run, at) : at + 1;
}

const Instruction* Interpreter::nextItem(ScriptRun& run, const Instruction* at)
{
    // The array is in register `a`, and the position of the next item is in the register after it.
    // For three items, the position is 0, 1 and 2 in the rounds, and at 3 the jump leaves the
    // loop.
    auto& items = static_cast<Array&>(*run.values[at->a].toObject()).items();
    Value& count = run.values[at->a + 1];
    const size_t position = size_t(count.toInt());
    if (position == items.size())
        return at + at->more;
    run.values[at->to] = items[position];
    count = int(position) + 1;
    return at + 1;
}

[[gnu::noinline]] static const Instruction* giveBackAny(ScriptRun& run, const Instruction* at)
{
    FunctionInvocationContext& context = *run.context;
    // A return from the base call ends the run. The call isn't finished here, because whoever
    // started the run still needs the context and its result.
    if (&context == &run.base) {
        context.result = run.values[at->a];
        return nullptr;
    }
    // The result still lies in the registers of the ending call, so it must be copied before
    // finish() releases them. It goes into the `to` of the call instruction, which therefore needs
    // a register even if the script doesn't use the value.
    const Value& result = run.values[at->a];
    const Instruction* call = context.calledAt;
    run.goTo(*context.caller);
    put(run.values[call->to], result);
    finish(context);
    return call + 1;
}

const Instruction* Interpreter::giveBack(ScriptRun& run, const Instruction* at)
{
    FunctionInvocationContext& context = *run.context;
    // Skips end(), so it is allowed only if the context holds nothing to release. The position
    // must match too, because remove() takes away a single entry, while finish() can also drop
    // entries above the call.
    if (&context == &run.base || !context.holdsNothing() || context.position != SvmStackTrace::getCurrentPosition())
        return giveBackAny(run, at);
    const Instruction* call = context.calledAt;
    Value& to = context.caller->registers()[call->to];
    if (!isPlain(to) || !isPlain(run.values[at->a]))
        return giveBackAny(run, at);
    new (&to) Value(run.values[at->a]);
    run.goTo(*context.caller);
    SvmStackTrace::remove();
    return next(run, call);
}

// ---- Tries ----

const Instruction* Interpreter::leave(ScriptRun& run, const Instruction* at)
{
    // The target is kept in `left`, because null only tells the loop to stop. After a return,
    // `left` stays null, and that is how continueAfterTry() tells a jump from a return.
    run.left = at + at->more;
    return nullptr;
}

// Continues after the inner part of a try statement. This can also be the next round of a loop around it.
static const Instruction* continueAfterTry(ScriptRun& run, const Instruction* at, const Instruction* next)
{
    FunctionInvocationContext& context = *run.context;
    // If this is the base call, the target can lie outside the range of this run, for example when
    // a jump leaves two try statements at once. Then it is handed to the run around this one, and
    // a return is handed on in the same way. A call that began in this run has all its
    // instructions to itself, so its target needs no check.
    if (&context == &run.base && !(next && next >= run.first && next < run.end)) {
        run.left = next;
        return nullptr;
    }
    // A target before the try statement is the next round of a loop around it, so it has to be
    // counted like any other round.
    if (next)
        return next > at ? next : jumpBack(run, next);
    // The inner part has returned from a call that began in this run. The inner run could only
    // store the value in the context, so the rest of the return is done here, as in giveBackAny().
    const Instruction* call = context.calledAt;
    run.goTo(*context.caller);
    run.values[call->to] = std::move(context.result);
    finish(context);
    return call + 1;
}

const Instruction* Interpreter::tryAndCatch(ScriptRun& run, const Instruction* at)
{
    const int position = SvmStackTrace::getCurrentPosition();
    // Starts as the first instruction of the "catch" part. If runFrom() throws an error, nothing
    // is assigned and execution continues there; otherwise it is replaced by the place to which
    // the inner part has jumped, or by null after a return.
    const Instruction* next = at + at->more;
    try {
        next = runFrom(*run.context, at + 1, next);
    } catch (const std::exception& exception) {
        // runFrom() has already dropped the contexts of the interrupted calls, but their entries
        // are still on the stack. They must go before the script continues, or later calls would
        // be placed above them.
        SvmStackTrace::restorePosition(position);
        run.values[at->to] = TryCommand::caught(exception);
    }
    return continueAfterTry(run, at, next);
}

const Instruction* Interpreter::tryAndFinish(ScriptRun& run, const Instruction* at)
{
    FunctionInvocationContext& context = *run.context;
    // Here `more` and `a` are both distances. The inner part ends where the "finally" part begins,
    // and that part ends at `end`. If its run stops anywhere else, it was left by a jump or a
    // return, which then replaces what the inner part was about to do.
    const Instruction *ending = at + at->more, *end = at + at->a;
    const int position = SvmStackTrace::getCurrentPosition();
    const Instruction* next;
    try {
        next = runFrom(context, at + 1, ending);
    } catch (...) {
        SvmStackTrace::restorePosition(position);
        // If the "finally" part returns a value, the error is dropped.
        if (auto* last = runFrom(context, ending, end); last != end)
            return continueAfterTry(run, at, last);
        throw;
    }
    // The "finally" part runs in the same context and can overwrite the result. If the inner part
    // returns 1 and the "finally" part runs to its end, the 1 is put back and returned. If the
    // "finally" part returns 2 itself, the saved 1 is dropped.
    Value result = std::move(context.result);
    if (auto* last = runFrom(context, ending, end); last != end)
        return continueAfterTry(run, at, last);
    context.result = std::move(result);
    return continueAfterTry(run, at, next);
}
