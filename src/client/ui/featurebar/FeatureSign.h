#pragma once

#include "common/gui/Destroyable.h"

class FeatureBarEntry2;

// Keeps an entry in its feature bar until this object is destroyed, even when the top bar is built again.
class FeatureSign : public Object, public virtual Destroyable {
    CLASS()
public:
    // Adds the entry to its feature bar. The entry must have a view id.
    explicit FeatureSign(Ref<FeatureBarEntry2> entry);
    void destroy() override;

private:
    void addEntryIfMissing();

    const Ref<FeatureBarEntry2> _entry;
};
