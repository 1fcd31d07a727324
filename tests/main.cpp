#include <gtest/gtest.h>

#include "engine/prelude.h"

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    BuildTypes();
    return RUN_ALL_TESTS();
}
