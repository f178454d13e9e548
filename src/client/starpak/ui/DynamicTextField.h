#pragma once

#include "starpak/definition/text/LocalizedStrings.h"
#include "starpak/definition/text/TextDefinitions.h"
#include "starpak/ui/OutlineTextField.h"
#include "starpak/ui/TemplateStringHelper.h"

// A text field in an outline font whose text the application sets.
class DynamicTextField : public OutlineTextField, public virtual ILocalizedDisplayObject, public virtual ITemplateText {
    CLASS()
public:
    // Layout defaults of all fields. Each edition sets its own before the first field is created. If DEFAULT_V_ALIGN is
    // null, texts stand at the top.
    static inline Text DEFAULT_V_ALIGN;
    static inline double HEIGHT_FACTOR = 1.5;
    static inline double DEFAULT_PADDING = 0;

    // Creates a field for the definition. If there is a localization key, a text that doesn't fit is scaled down.
    DynamicTextField(Ref<DynamicTextDefinition> definition, Ref<RaraPak> pak, Text localizationKey = nullptr,
        Ref<List<Ref<RaraPakFilter>>> filters = nullptr);

    PROPERTY void setText(Text text) override;
    void setTemplateText(Text templateText) override;
    PROPERTY Text initialText() const { return _template.initialText; }
    PROPERTY Ref<DynamicTextDefinition> definition() const { return _definition; }
    void localizationChanged() override;

private:
    Ref<DynamicTextDefinition> _definition;
    Text _localizationKey;
    FieldTemplate _template;
};
