#pragma once

#include "starpak/definition/starscript/clazz/ClassType.h"
#include "starpak/definition/starscript/clazz/IClassMember.h"
#include "starpak/definition/starscript/expressions/Expression.h"

class SvmClassInstance;

// A field of a script class.
class SvmField : public ScriptNode, public virtual IClassMember {
    CLASS()
public:
    explicit SvmField(bool isPublic = false, bool isStatic = false, bool isConstant = false, Text name = nullptr,
        Ref<ClassType> fieldType = nullptr, Ref<Expression> expression = nullptr);

    bool isPublic, isStatic, isConstant;
    Text name;
    Ref<ClassType> fieldType;
    // The initial value. If it is null, the field starts with the default value of its type.
    Ref<Expression> expression;

    Value computeInitialValue(Ref<SvmClassInstance> object) const;
    void destroy() override;
};
