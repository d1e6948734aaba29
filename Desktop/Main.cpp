#include "Engine/World.h"

int main() {
    Engine::World world;
    for (int frame = 0; frame < 60; ++frame)
        world.Step(1.0f / 60.0f);
}
