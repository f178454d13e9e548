#pragma once

#include "starpak/definition/starclip/RaraClipCommandInjectionManager.h"

// The frame labels that modules add to those of the application (ByOstrevo). If a label matches several patterns, all
// their callbacks are called, in the order in which they were added. Each callback adds its commands or properties to
// the clip itself.
class DynamicRaraClipCommandInjector : public Object, public virtual IRaraClipCommandInjector {
    CLASS()
public:
    using Callback = Function<void(Text, Ref<RaraClipFrame>, Ref<RaraClipDefinition>)>;

    // Returns the instance for the current run of the application. Each run has a new one, because modules add their
    // patterns at every start.
    PROPERTY static Ref<DynamicRaraClipCommandInjector> instance();

    void addStartsWith(Text prefix, Callback callback) { addPattern(prefix, nullptr, nullptr, callback); }
    void addStartsAndEndsWith(Text prefix, Text suffix, Callback callback)
    {
        addPattern(prefix, suffix, nullptr, callback);
    }
    void addContains(Text text, Callback callback) { addPattern(nullptr, nullptr, text, callback); }
    // Registers the callback for labels that begin with the prefix, end with the suffix, and contain the third text. A
    // null text matches every label.
    void addPattern(Text prefix, Text suffix, Text contains, Callback callback);

    void injectIfApplicable(Text label, Ref<RaraClipFrame> frame, Ref<RaraClipDefinition> definition) override;

private:
    struct LabelPatternHandler {
        Text prefix, suffix, contains;
        Callback callback;

        bool fits(std::string_view label) const;
        void visitReferences(ReferenceVisitor& visitor) { visitor.visit(callback); }
    };

    static inline Ref<DynamicRaraClipCommandInjector> _instance;
    std::vector<LabelPatternHandler> _handlers;
};
