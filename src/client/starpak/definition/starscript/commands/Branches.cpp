/*
 * Compiles the statements that choose or leave a path: if, switch, return, throw and try. Forward
 * jumps are collected in Coder::Jumps and get their target from aim() once the code there is
 * reached. Errors keep their identity between try and throw: caught() wraps an exception other
 * than a ThrownValue together with the original, and ThrowCommand throws that same one again if
 * the script passes it on.
 */
#include "starpak/definition/starscript/commands/Branches.h"

#include "starpak/definition/starscript/vm/Coder.h"

void SvmIfCommand::code(Coder& coder)
{
    Coder::Jumps not_, end;
    coder.jumpIf(false, condition, not_);
    coder.block(commands);
    // With no else part, the normal path simply runs on to the same place.
    if (!otherwise->isEmpty())
        coder.jump(end);
    coder.aim(not_);
    coder.block(otherwise);
    coder.aim(end);
}
Text SvmIfCommand::toString() const
{
    return "if (" + condition->toString() + ") " + blockText(commands)
        + (otherwise->isEmpty() ? Text("") : " else " + blockText(otherwise));
}

void SvmSwitchCase::code(Coder& coder) { coder.block(commands); }
Text SvmSwitchCase::toString() const
{
    return (value ? "case " + value->toString() : Text("default")) + ": " + blockText(commands);
}

void SvmSwitchCommand::code(Coder& coder)
{
    const int wanted = coder.temporary();
    coder.put(value, wanted);
    auto& all = cases->items();
    // The extra entry at the end is the target when nothing matches and there is no default.
    std::vector<Coder::Jumps> found(all.size() + 1);
    size_t otherwise = all.size();
    for (size_t i = 0; i < all.size(); ++i) {
        if (all[i]->value) {
            Coder::Scope scope(coder);
            coder.jump(found[i],
                {.step = Interpreter::jumpIfCombined,
                    .operation = Operator::Same,
                    .a = wanted,
                    .b = coder.valueOf(all[i]->value)});
        } else if (otherwise == all.size()) {
            otherwise = i;
        }
    }
    // All comparisons come before this jump, so a default may stand anywhere. With case 1, default
    // and case 3, the value 3 goes to index 2, while 5 goes to index 1 and then falls into case 3
    // unless a break stops it.
    coder.jump(found[otherwise]);
    Coder::Breakable breakable(coder, false);
    for (size_t i = 0; i < all.size(); ++i) {
        coder.aim(found[i]);
        all[i]->code(coder);
    }
    coder.aim(found[all.size()]);
    coder.aim(breakable.breaks);
}
Text SvmSwitchCommand::toString() const
{
    Text all = "switch (" + value->toString() + ") { ";
    for (auto one : cases)
        all += one->toString() + " ";
    return all + "}";
}

void ReturnCommand::code(Coder& coder)
{
    coder.add({.step = Interpreter::giveBack, .a = value ? coder.valueOf(value) : coder.constant(nullptr)});
}
Text ReturnCommand::toString() const { return value ? "return " + value->toString() + ";" : Text("return;"); }

void ThrowCommand::code(Coder& coder) { coder.apply(*this, make<Expressions>(std::vector{value})); }
Value ThrowCommand::apply(FunctionInvocationContext&, Values operands)
{
    const Value& thrown = operands[0];
    auto error = thrown.as<ErrorValue>();
    // Anything but an error is wrapped, so that caught() can hand the same value back to the
    // script.
    if (!error)
        throw ThrownValue(thrown);
    if (error->thrown)
        std::rethrow_exception(error->thrown);
    throw error->error;
}
Text ThrowCommand::toString() const { return "throw " + value->toString() + ";"; }

Value TryCommand::caught(const std::exception& exception)
{
    if (auto* thrown = dynamic_cast<const ThrownValue*>(&exception))
        return thrown->value;
    // current_exception() is null outside a catch handler, so this must be called from within one
    // to keep the original.
    return make<ErrorValue>(Error::from(exception), std::current_exception());
}

void TryCommand::codeWithCatch(Coder& coder)
{
    // Without a name nothing is caught, and onError isn't compiled.
    if (errorName.isNull())
        return coder.block(commands);
    Coder::Jumps failed, end;
    const int error = coder.temporary();
    coder.jump(failed, {.step = Interpreter::tryAndCatch, .to = error, .node = this});
    coder.tried([&] { coder.block(commands); }, end);
    coder.aim(failed);
    coder.block([&] {
        coder.declare(errorName, ClassType::Type_Object(), error);
        coder.statements(onError);
    });
    coder.aim(end);
}

void TryCommand::code(Coder& coder)
{
    if (atEnd->isEmpty())
        return codeWithCatch(coder);
    Coder::Jumps atEndJumps, end;
    const size_t start = coder.here();
    coder.jump(atEndJumps, {.step = Interpreter::tryAndFinish});
    // The catch part lies inside this try as well, so atEnd also runs when onError fails.
    coder.tried([&] { codeWithCatch(coder); }, end);
    coder.aim(atEndJumps);
    coder.tried([&] { coder.block(atEnd); }, end);
    coder.aim(end);
    coder.endTry(start);
    // Without this jump, a "continue" in the last statements would have the same target as their normal end.
    Coder::Jumps next;
    coder.jump(next);
    coder.aim(next);
}
Text TryCommand::toString() const
{
    return "try " + blockText(commands)
        + (errorName.isNull() ? Text("") : " catch (" + errorName + ") " + blockText(onError))
        + (atEnd->isEmpty() ? Text("") : " finally " + blockText(atEnd));
}
