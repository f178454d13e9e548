/*
 * Holds the values of a call's arguments. Up to four of them live inside the object, more of them
 * in allocated memory. The conversion to Values gives a view of them that is valid only as long as
 * the object.
 */
#pragma once

#include "starpak/definition/starscript/expressions/Operand.h"

// The values of a call, evaluated in order.
class Arguments {
public:
    Arguments(FunctionInvocationContext& context, const Ref<Expressions>& expressions)
    {
        auto& all = expressions->items();
        const size_t count = all.size();
        _values = count > FEW ? std::allocator<Value>().allocate(count) : reinterpret_cast<Value*>(_few);
        _room = count;
        try {
            for (auto& expression : all) {
                // The value is copied at once, since a later argument such as ++a could change the
                // variable.
                if (const Value* standing = standingValue(*expression, context))
                    new (&_values[_count]) Value(*standing);
                else
                    new (&_values[_count]) Value(expression->evaluate(context));
                // Only finished values are counted. If the third of six throws, clear() destroys
                // two but frees the room for six.
                ++_count;
            }
        } catch (...) {
            // The destructor doesn't run for an object whose constructor throws.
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
