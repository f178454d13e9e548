#pragma once

#include "starpak/definition/starclip/RaraClipCommandInjectionManager.h"

class TimedFeatureStats;
struct LabelRow;

// The frame labels with which every package can run commands, from "@play" to "@replace_content". Their table is in the
// .cpp file, and the game adds its own labels with addLabels().
class ByOstrevo : public Object, public virtual IRaraClipCommandInjector {
    CLASS()
public:
    // If this is set, it measures how long it takes to turn frame labels into commands.
    static inline Ref<TimedFeatureStats> stats;

    // Adds frame labels and their commands to the table. The rows aren't copied, so they must stay in memory.
    UNLISTED static void addLabels(std::span<const LabelRow> labels);

    void injectIfApplicable(Text label, Ref<RaraClipFrame> frame, Ref<RaraClipDefinition> definition) override;
};
