#pragma once

#include "starpak/definition/text/TextDefinitions.h"
#include "starpak/ui/OutlineTextField.h"

// A text field in an outline font whose text never changes.
class StaticTextField : public OutlineTextField {
    CLASS()
public:
    StaticTextField(
        Ref<StaticTextDefinition> definition, Ref<RaraPak> pak, Ref<List<Ref<RaraPakFilter>>> filters = nullptr);
};
