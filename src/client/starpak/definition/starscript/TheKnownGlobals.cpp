/*
 * Builds one table of global names on first use and answers lookups from it. Dotted names such as
 * "Math.PI" are split into an owner and a member, so the table itself is keyed by undotted names.
 * Functions and owners are both KnownGlobal objects, which lets "int" be called and also carry
 * MAX_VALUE.
 */
#include "starpak/definition/starscript/TheKnownGlobals.h"

#include "platform/log/Log.h"

#include <random>

static constinit Log logger("Script");

// A global function or an object with members. Some globals are both, such as "int".
class KnownGlobal final : public Callable {
public:
    // The largest int, since functions such as trace and Math.max take any number of arguments.
    int parameterCount() const override { return std::numeric_limits<int>::max(); }
    Value call(Values arguments) override
    {
        // An owner such as Math has members but no function, so calling it ends here.
        if (!function)
            throw TypeError(name + " is not a function", 1006);
        return function(arguments);
    }
    Value getReflectedProperty(Text member) override
    {
        auto at = members.find(member);
        return at == members.end() ? Callable::getReflectedProperty(member) : at->second;
    }
    bool hasReflectedProperty(Text member) override { return members.contains(member); }
    Value callReflected(const Text& member, Values arguments) override
    {
        return getReflectedProperty(member).to<Ref<Callable>>()->call(arguments);
    }
    Text toString() const override { return "[global " + name + "]"; }

    Text name;
    Value (*function)(Values) = nullptr;
    std::unordered_map<Text, Value> members;

    void visitReferences(ReferenceVisitor& visitor) override { visitor.visit(members); }
};

static Value first(Values arguments) { return arguments.empty() ? Value() : arguments[0]; }
// A missing argument counts as NaN, so Math.pow(2) gives NaN.
static double number(Values arguments, size_t i = 0) { return i < arguments.size() ? arguments[i].toNumber() : NaN; }
template <double (*function)(double)> static Value ofOne(Values arguments) { return function(number(arguments)); }

// Returns the greatest or the smallest number, or NaN if one of the values is not a number.
template <bool wantsMost> static Value extreme(Values arguments)
{
    // Starts from the value that loses every comparison. Without arguments, Math.max therefore
    // gives -Infinity and Math.min gives Infinity.
    double found = wantsMost ? -INFINITY : INFINITY;
    for (auto& value : arguments) {
        double next = value.toNumber();
        // std::max and std::min don't reliably carry a NaN through, so the first one ends the
        // search.
        if (std::isnan(next))
            return next;
        found = wantsMost ? std::max(found, next) : std::min(found, next);
    }
    return found;
}

static Value parseInteger(Values arguments)
{
    Text text = first(arguments).toText();
    int base = arguments.size() > 1 ? arguments[1].toInt() : 10;
    // A base outside 2 to 36 is treated like 10. Base 16 goes on to strtoll() below, where "ff"
    // gives 255.
    if (base == 10 || base < 2 || base > 36)
        return leadingInteger(text.view());
    std::string digits = text.trim().str();
    char* end = nullptr;
    // Reading stops at the first character that is no digit of the base: "12z" in base 8 gives 10.
    // Values beyond 64 bits are clamped to the nearest limit.
    double value = double(std::strtoll(digits.c_str(), &end, base));
    // If no digit was read, end still points to the start of the text.
    return end == digits.c_str() ? Value(NaN) : Value(value);
}

static Value trace(Values arguments)
{
    Text line = "";
    for (auto& value : arguments)
        line = line + (line.isEmpty() ? "" : " ") + value.toText();
    logger.info("{0}", line);
    return {};
}

static Value random(Values)
{
    // Seeded once and shared by all calls. Results are at least 0 and less than 1.
    static auto& numbers = *new std::mt19937(std::random_device{}());
    return std::uniform_real_distribution<double>(0, 1)(numbers);
}

struct KnownFunction {
    const char* name;
    Value (*function)(Values);
};

// Number and String test for an empty list, because a missing argument would otherwise give NaN or
// the text of undefined. Math.round adds 0.5 and rounds down, so -2.5 becomes -2.
static constexpr KnownFunction kFunctions[] = {
    {"trace", trace},
    {"parseInt", parseInteger},
    {"parseFloat", [](Values a) -> Value { return leadingNumber(first(a).toText().view()); }},
    {"isNaN", [](Values a) -> Value { return std::isnan(number(a)); }},
    {"isFinite", [](Values a) -> Value { return std::isfinite(number(a)); }},
    {"int", [](Values a) -> Value { return first(a).toInt(); }},
    {"uint", [](Values a) -> Value { return toUint32(number(a)); }},
    {"Number", [](Values a) -> Value { return a.empty() ? 0 : number(a); }},
    {"String", [](Values a) -> Value { return a.empty() ? Text("") : a[0].toText(); }},
    {"Boolean", [](Values a) -> Value { return first(a).toBoolean(); }},
    {"Math.abs", ofOne<std::fabs>},
    {"Math.floor", ofOne<std::floor>},
    {"Math.ceil", ofOne<std::ceil>},
    {"Math.round", [](Values a) -> Value { return std::floor(number(a) + 0.5); }},
    {"Math.sqrt", ofOne<std::sqrt>},
    {"Math.sin", ofOne<std::sin>},
    {"Math.cos", ofOne<std::cos>},
    {"Math.tan", ofOne<std::tan>},
    {"Math.asin", ofOne<std::asin>},
    {"Math.acos", ofOne<std::acos>},
    {"Math.atan", ofOne<std::atan>},
    {"Math.exp", ofOne<std::exp>},
    {"Math.log", ofOne<std::log>},
    {"Math.atan2", [](Values a) -> Value { return std::atan2(number(a), number(a, 1)); }},
    {"Math.pow", [](Values a) -> Value { return std::pow(number(a), number(a, 1)); }},
    {"Math.min", extreme<false>},
    {"Math.max", extreme<true>},
    {"Math.random", random},
};

static constexpr std::pair<const char*, double> kNumbers[] = {
    {"NaN", NaN},
    {"Infinity", INFINITY},
    {"Math.PI", 3.141592653589793},
    {"Math.E", 2.718281828459045},
    {"int.MAX_VALUE", 2147483647.0},
    {"int.MIN_VALUE", -2147483648.0},
    {"uint.MAX_VALUE", 4294967295.0},
    {"Number.MAX_VALUE", std::numeric_limits<double>::max()},
    {"Number.MIN_VALUE", std::numeric_limits<double>::denorm_min()},
};

// The returned pointer stays valid, because the table is neither changed after it is built nor
// freed.
const Value* TheKnownGlobals::find(const Text& name)
{
    static const auto& globals = *[] {
        auto* all = new std::unordered_map<Text, Value>;
        auto add = [&](Text name, Value value) {
            int dot = name.indexOf(".");
            if (dot < 0) {
                all->emplace(name, value);
                return;
            }
            // For "Math.PI" the owner is "Math" and the member "PI". The lookup inserts an
            // undefined value for a new owner, which the next test detects.
            auto& owner = (*all)[name.substring(0, dot)];
            if (owner.isUndefined()) {
                auto made = make<KnownGlobal>();
                made->name = name.substring(0, dot);
                owner = made;
            }
            owner.as<KnownGlobal>()->members.emplace(name.substring(dot + 1), value);
        };
        // Functions must be added before numbers. If "int.MAX_VALUE" came first, it would create
        // an "int" without a function, and emplace() would then ignore the callable one.
        for (auto& known : kFunctions) {
            auto made = make<KnownGlobal>();
            made->name = known.name;
            made->function = known.function;
            add(known.name, made);
        }
        for (auto& [name, value] : kNumbers)
            add(name, value);
        // Has an entry of its own so that contains() accepts the name although its value is
        // undefined.
        all->emplace("undefined", Value());
        return all;
    }();
    auto at = globals.find(name);
    return at == globals.end() ? nullptr : &at->second;
}

Value TheKnownGlobals::getValue(Text name)
{
    auto* value = find(name);
    return value ? *value : Value();
}
