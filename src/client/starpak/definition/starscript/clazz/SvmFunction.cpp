#include "starpak/definition/starscript/clazz/SvmFunction.h"

#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/ScriptVerbose.h"
#include "starpak/definition/starscript/vm/SvmStackTrace.h"

int FunctionCode::placeOf(const Text& name) const
{
    auto at = std::find(names.begin(), names.end(), name);
    return at == names.end() || name == "this" ? -1 : int(at - names.begin());
}

Ref<FunctionCode> FunctionCode::with(Text name) const
{
    auto code = make<FunctionCode>(parameters, commands);
    code->names = names;
    code->names.push_back(name);
    return code;
}

SvmFunction::~SvmFunction() { RaraUtils::forget(this); }

Ref<SvmFunction> SvmFunction::fromStaticInitializer(
    Ref<StaticInitializer> initializer, Text name, Ref<SvmClass> svmClass)
{
    auto function = make<SvmFunction>();
    function->name = name;
    function->isStatic = true;
    function->setSvmClass(svmClass);
    function->setCommands(initializer->commands);
    return function;
}

void SvmFunction::setParameters(Ref<FunctionCode::Parameters> parameters)
{
    _parameters = std::move(parameters);
    replaceCode();
}

void SvmFunction::setCommands(Ref<Statements> commands)
{
    _commands = std::move(commands);
    replaceCode();
}

Text SvmFunction::fqdn()
{
    if (_fqdn.isNull()) {
        const char* kind = !propertyType ? "" : propertyType == SvmPropertyType::Getter ? "(get)" : "(set)";
        _fqdn = _svmClass->className + "/" + name + kind + (isStatic ? "(static)" : "");
    }
    return _fqdn;
}

Text SvmFunction::formatNameShort() const { return _svmClass->className + "." + name; }

Text SvmFunction::formatName() const { return formatNameShort() + " (class=" + _svmClass->getQualifiedName() + ")"; }

Ref<SvmFunction> SvmFunction::clone() const
{
    auto copy = make<SvmFunction>();
    copy->name = name;
    copy->isPublic = isPublic;
    copy->isStatic = isStatic;
    copy->isOverride = isOverride;
    copy->isFinal = isFinal;
    copy->propertyType = propertyType;
    copy->returnType = returnType;
    copy->setParameters(_parameters->copy());
    copy->setCommands(_commands->copy());
    return copy;
}

// The statements themselves may run on elsewhere: a hot reload takes them over.
void SvmFunction::destroy()
{
    setParameters(make<FunctionCode::Parameters>());
    setCommands(make<Statements>());
}

Value SvmFunction::invoke(const Ref<SvmClassInstance>& classInstance,
    const Ref<FunctionInvocationContext>& sourceContext, Values parameterValues)
{
    const Ref<SvmFunction> self(this);
    SvmStackFrame& frame = SvmStackTrace::push(SvmStackFrameType::FunctionFrame);
    const int position = SvmStackTrace::getCurrentPosition();
    frame.function = this;
    if (ScriptVerbose::isVerboseEnabled())
        ScriptVerbose::log("Running function '" + fqdn() + "'  (" + _commands->size() + " command(s))"
            + (sourceContext ? "-inner" : ""));
    if (!frame.context || frame.context->holders() != 1)
        frame.context = make<FunctionInvocationContext>();
    FunctionInvocationContext& context = *frame.context.get();
    try {
        context.begin(self, classInstance, sourceContext, parameterValues);
        if (Command::runAll(context.code().commands, context) != Completion::Return)
            context.result = nullptr;
    } catch (...) {
        frame.context = nullptr;
        throw;
    }
    Value result = std::move(context.result);
    if (context.holders() == 1)
        context.end();
    else
        frame.context = nullptr;
    SvmStackTrace::restorePosition(position - 1);
    return result;
}
