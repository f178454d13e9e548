#pragma once

#include "starpak/definition/starclip/RaraClipCommandInjectionManager.h"

class TimedFeatureStats;
struct LabelRow;

// The frame labels that every package may use for commands, from "@play" to "@replace_content". The table of them is
// in the .cpp file; the game adds its own labels to it.
class ByOstrevo : public Object, public virtual IRaraClipCommandInjector {
    CLASS()
public:
    // Whoever wants to know what the labels cost puts one here.
    static inline Ref<TimedFeatureStats> stats;

    // The table must stay in memory.
    UNLISTED static void addLabels(std::span<const LabelRow> labels);

    void injectIfApplicable(Text label, Ref<RaraClipFrame> frame, Ref<RaraClipDefinition> definition) override;
};
