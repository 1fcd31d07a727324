#include "benchmarked_app.h"

// How long a child waits for the home of the English course, with its twenty lessons.

int main() {
    BenchmarkedApp app("/tmp/english_benchmark");
    MillisecondsToOpen("ComingSoonScene");
    std::printf("English course, from request to picture   %6.0f ms\n", MillisecondsToOpen("EnglishMainSceneNew"));
    MillisecondsToOpen("ComingSoonScene");
    std::printf("again                                     %6.0f ms\n", MillisecondsToOpen("EnglishMainSceneNew"));
}
