#pragma once

#include "runtime/Runtime.h"

// A text with a marker for another text, such as "WIN {!} COINS".
class TemplateStringHelper : public Object {
    CLASS()
public:
    // Splits the text at its marker. Returns null if it has none.
    static Ref<TemplateStringHelper> create(Text value);
    Text process(Text text) const;

    Text source;
    // The text that was last inserted in place of the marker.
    Text originalText;
    // The texts before and after the marker. They are null instead of empty.
    PROPERTY const Text& partA() const { return _partA; }
    PROPERTY const Text& partB() const { return _partB; }

private:
    Text _partA, _partB;
};

// A text field's template, if it has one, and its initial text.
struct FieldTemplate {
    Ref<TemplateStringHelper> helper;
    Text initialText;

    // Returns the text as the field must show it: inserted into the template, if there is one. Never returns null.
    Text fill(Text text) const;
    // Changes the template. Returns the text that the field must be set to, or null if it had this template already.
    Text replace(Text templateText, Text shownText);
    // Changes the initial text to its translation, and returns the text that the field must show. If the initial text
    // is the template, its translation is the new template.
    Text translate(Text translation);
    void visitReferences(ReferenceVisitor& visitor) { visitor.visit(helper); }
};
