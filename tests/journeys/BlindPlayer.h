#pragma once

// While this object exists, the pictures in packages are replaced by small white ones with the same size on the screen.
// That saves most of the time of a journey that takes no pictures. It does nothing if TEST_PICTURES is set.
struct BlindPlayer {
    BlindPlayer();
    ~BlindPlayer();
};
