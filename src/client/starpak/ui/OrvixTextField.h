#pragma once

#include "platform/display/Container.h"
#include "starpak/definition/text/ExternalOrvixTextFieldDefinition.h"

// A text in a bitmap font.
class OrvixTextField : public Container {
    CLASS()
public:
    OrvixTextField(Ref<OrvixTextFieldDefinition> definition, Text localizationKey);

    PROPERTY void setInitialText(Text text);
    PROPERTY void setHAlign(Ref<Align> align);
    PROPERTY void setVAlign(Ref<Align> align);
    PROPERTY void setCharSpacing(double spacing);
    PROPERTY void setBounds(Rectangle bounds);
    // What the field was made from, when its font is another package's.
    Ref<ExternalOrvixTextFieldDefinition> externalOrvixTextFieldDefinition;
};
