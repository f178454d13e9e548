/*
 * Makes the field larger than the definition's bounds, 50 wider and 1.5 times as high: bounds of
 * 200 by 40 give a field of 250 by 60.
 */
#include "starpak/ui/StaticTextField.h"

StaticTextField::StaticTextField(
    Ref<StaticTextDefinition> definition, Ref<RaraPak> pak, Ref<List<Ref<RaraPakFilter>>> filters)
    : OutlineTextField(definition->bounds.width + 50, definition->bounds.height * 1.5, definition->initialText,
          formatOf(definition->fontDefinition, definition->fontSize, definition->textColor), {.wordWrap = false},
          filters)
{
    checkFont(definition->fontDefinition, pak, definition->definitionId());
}
