#include "starpak/definition/starscript/clazz/SvmFunction.h"

#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/vm/Interpreter.h"

int FunctionCode::placeOf(const Text& name) const
{
    auto at = std::find(names.begin(), names.end(), name);
    return at == names.end() || name == "this" ? -1 : int(at - names.begin());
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
    return Interpreter::run(this, classInstance, sourceContext, parameterValues);
}
