#pragma once

#include "starpak/definition/text/TextDefinitions.h"
#include "starpak/ui/OutlineTextField.h"

// A text in an outline font that stays as its package has it.
class StaticTextField : public OutlineTextField {
    CLASS()
public:
    StaticTextField(
        Ref<StaticTextDefinition> definition, Ref<RaraPak> pak, Ref<List<Ref<RaraPakFilter>>> filters = nullptr);
};
