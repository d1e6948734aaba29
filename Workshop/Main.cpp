#include <cstdio>
#include <filesystem>

/// Turns what people write in Content/ into what the game loads.
int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "usage: workshop CONTENT-FOLDER OUTPUT-FOLDER\n");
        return 2;
    }
    std::filesystem::create_directories(arguments[2]);
    std::filesystem::copy(
        arguments[1], arguments[2],
        std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing);
}
