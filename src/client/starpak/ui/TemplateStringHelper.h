#pragma once

#include "runtime/Runtime.h"

// A text with one place to fill: "WIN {!} COINS".
class TemplateStringHelper : public Object {
    CLASS()
public:
    // Null for a text without the marker.
    static Ref<TemplateStringHelper> create(Text value);
    Text process(Text text) const;

    Text source;
    // What was filled in last.
    Text originalText;
    // Before and after the marker; null when there is nothing.
    PROPERTY const Text& partA() const { return _partA; }
    PROPERTY const Text& partB() const { return _partB; }

private:
    Text _partA, _partB;
};

// The template that a text field has, if it has one, and the text it began with.
struct FieldTemplate {
    Ref<TemplateStringHelper> helper;
    Text initialText;

    // What the field shows for a text; never null.
    Text fill(Text text) const;
    // Takes another template. Gives the text to set then, or null for the one that it has already.
    Text replace(Text templateText, Text shownText);
    void visitReferences(ReferenceVisitor& visitor) { visitor.visit(helper); }
};
