#pragma once

#include "common/gui/Destroyable.h"

class FeatureBarEntry2;

// Keeps an entry in its feature bar until it is destroyed, also when the top bar is built anew.
class FeatureSign : public Object, public virtual Destroyable {
    CLASS()
public:
    // The entry needs a view id.
    explicit FeatureSign(Ref<FeatureBarEntry2> entry);
    void destroy() override;

private:
    void putUp();

    const Ref<FeatureBarEntry2> _entry;
};
