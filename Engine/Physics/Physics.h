#pragma once

#include "Engine/FramePart.h"
#include "Engine/Physics/CapsuleMotion.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Physics/Queries.h"

#include <array>
#include <vector>

namespace Engine {

class CapsuleMover;

/// Knows where all colliders are. Once a frame it tells volumes and those who touch them of each other.
///
/// The track is long and narrow, so colliders lie in buckets along it.
class Physics final : public FramePart {
public:
    Physics();
    void Run(Phase phase) override;

    void Add(Collider& collider);
    void Remove(Collider& collider);
    void Changed(Collider& collider);

    void FindObstacles(const CapsuleMover& capsule, const Bounds& reach, std::vector<Obstacle>& obstacles);
    int RayCast(Vec3 origin, Vec3 direction, float length, int mask, Triggers triggers, std::span<RayHit> hits);
    template <class Overlaps>
    int Overlap(const Bounds& area, int mask, std::span<Ref<Collider>> found, Overlaps overlaps);

private:
    struct Entry {
        Collider* collider = nullptr;  // none: free
        CapsuleMover* capsule = nullptr;
        Shape shape;
        Bounds bounds;
        int layer = 0;
        int firstBucket = 0, lastBucket = -1;
        bool isStale = false;
        std::uint32_t visit = 0;
    };
    struct Touch {
        Ref<Collider> first, second;
        bool lasts = true;  // else they only met on the way
        friend bool operator==(const Touch& a, const Touch& b) { return a.first == b.first && a.second == b.second; }
    };

    void Refresh();
    void Place(int slot);
    void Unplace(int slot);
    template <class Use>
    void ForEachNear(const Bounds& area, std::uint32_t mask, Use use);

    void FindTouches();
    void FindTouch(const Entry& a, const Entry& b);
    void TellTouches();

    static constexpr float BucketLength = 45.0f;
    /// A place further on comes back to the first: bounds tell them apart.
    static constexpr int BucketCount = 256;

    std::vector<Entry> _entries;
    std::vector<CapsuleMover*> _capsules;
    std::vector<int> _free;
    std::vector<int> _stale;
    std::array<std::vector<int>, BucketCount> _buckets;
    std::array<std::vector<int>, 32> _ofLayer;
    std::uint32_t _visit = 0;

    std::vector<Touch> _touches;  // as told
    // Kept for their memory.
    std::vector<Touch> _found, _before;
    std::vector<std::pair<float, Collider*>> _byDistance;
};

}  // namespace Engine
