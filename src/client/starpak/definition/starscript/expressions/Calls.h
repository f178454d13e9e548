#pragma once

#include "starpak/definition/starscript/clazz/SvmFunction.h"

// function(arguments)
class InvocationExpression : public Expression {
    CLASS()
public:
    Ref<Expression> function;
    Ref<Expressions> arguments = make<Expressions>();
    Value evaluate(FunctionInvocationContext& context) override { return function->call(context, arguments); }
    Text toString() const override { return function->toString() + "(" + joined(arguments) + ")"; }
};

// new className(arguments)
class InstantiationExpression : public Expression {
    CLASS()
public:
    Text className;
    Ref<Expressions> arguments = make<Expressions>();
    Value evaluate(FunctionInvocationContext& context) override;
    Text toString() const override { return "new " + className + "(" + joined(arguments) + ")"; }
};

// function (parameters) { commands }
class InnerFunctionExpression : public Expression {
    CLASS()
public:
    Ref<SvmFunction> function;
    Value evaluate(FunctionInvocationContext& context) override;
    Text toString() const override { return "function " + blockText(function->commands()); }
};

// function name(parameters) { commands } among statements
class DefineFunctionCommand : public Command {
    CLASS()
public:
    Ref<SvmFunction> function;
    Completion execute(FunctionInvocationContext& context) override;
    Text toString() const override { return "function " + function->name + blockText(function->commands()); }
};

// The values of a call, evaluated in order.
class Arguments {
public:
    Arguments(FunctionInvocationContext& context, const Ref<Expressions>& expressions)
    {
        auto& all = expressions->items();
        _values = all.size() > FEW ? std::allocator<Value>().allocate(all.size()) : reinterpret_cast<Value*>(_few);
        _room = all.size();
        try {
            for (; _count < all.size(); ++_count)
                new (&_values[_count]) Value(all[_count]->evaluate(context));
        } catch (...) {
            clear();
            throw;
        }
    }
    Arguments(const Arguments&) = delete;
    ~Arguments() { clear(); }
    operator Values() const { return {_values, _count}; }

private:
    // Most calls need no memory for them.
    static constexpr size_t FEW = 4;

    void clear()
    {
        std::destroy_n(_values, _count);
        if (_room > FEW)
            std::allocator<Value>().deallocate(_values, _room);
    }

    alignas(Value) std::byte _few[FEW * sizeof(Value)];
    Value* _values;
    size_t _room, _count = 0;
};
