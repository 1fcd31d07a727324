#include "engine/prelude.h"

int main() {
    BuildTypes();
    return 0;
}
