#pragma once

// While this object exists, the pictures in packages are replaced by small white ones with the same size on the screen.
// That saves most of the time of a journey that takes no pictures. If TEST_PICTURES is set, nothing is replaced.
struct BlindPlayer {
    BlindPlayer();
    ~BlindPlayer();
};
