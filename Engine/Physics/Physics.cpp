/*
 * Keeps an entry for each enabled collider, answers queries from these and, in the contacts phase,
 * reports volumes entered, stayed in and left. A change only puts a slot on the stale list;
 * Refresh() takes it out of its buckets and its layer list and places it anew before the next
 * search. Searches go through ForEachNear(), which picks candidates by layer and bounds and leaves
 * the exact test to its caller. Touches are first found for the whole world and then told, and
 * _touches keeps what was told for the next frame.
 */
#include "Engine/Physics/Physics.h"

#include "Engine/Layers.h"
#include "Engine/Physics/CapsuleMover.h"
#include "Engine/SceneObject.h"
#include "Engine/World.h"

namespace Engine {

static const RegisteredPart<Physics> physics;

Physics::Physics() {
    for (auto& bucket : _buckets)
        bucket.reserve(64);  // the runner enters new ones all the time, and must find room
}

void Physics::Run(Phase phase) {
    if (phase != Phase::Contacts)
        return;
    FindTouches();
    TellTouches();
}

// Colliders

void Physics::Add(Collider& collider) {
    if (_free.empty()) {
        _free.push_back(static_cast<int>(_entries.size()));
        _entries.emplace_back();
    }
    collider._slot = _free.back();
    _free.pop_back();
    Entry& entry = _entries[collider._slot];
    // Clears what a former owner of the slot left. The empty bucket range tells Unplace() that the
    // entry lies nowhere yet.
    entry = {};
    entry.collider = &collider;
    entry.capsule = dynamic_cast<CapsuleMover*>(&collider);
    if (entry.capsule)
        _capsules.push_back(entry.capsule);
    Changed(collider);
}

void Physics::Remove(Collider& collider) {
    if (collider._slot < 0)
        return;
    Entry& entry = _entries[collider._slot];
    // Left on the stale list, the slot would have Refresh() ask a null collider for its shape.
    if (entry.isStale)
        std::erase(_stale, collider._slot);
    Unplace(collider._slot);
    std::erase(_capsules, entry.capsule);
    entry = {};
    _free.push_back(std::exchange(collider._slot, -1));
    // That they part is told neither to the removed collider nor to those that it touched.
    const Ref<Collider> gone(collider);
    std::erase_if(_touches, [&](const Touch& touch) { return touch.first == gone || touch.second == gone; });
}

void Physics::Changed(Collider& collider) {
    Entry& entry = _entries[collider._slot];
    // However often a collider moves between two searches, its slot stands on the list once.
    if (!std::exchange(entry.isStale, true))
        _stale.push_back(collider._slot);
}

void Physics::Refresh() {
    for (const int slot : _stale) {
        Unplace(slot);
        Place(slot);
    }
    _stale.clear();
}

void Physics::Place(int slot) {
    Entry& entry = _entries[slot];
    entry.isStale = false;
    entry.shape = entry.collider->GetShape();
    entry.collider->GetTransform().LocalToWorld();  // read, so that the next change is told
    entry.bounds = entry.shape.GetBounds();
    if (entry.capsule) {  // so fast that it may pass a thin volume between two frames: its way counts, too
        const Vec3 walked = entry.capsule->_walked;
        // A capsule that went 10 forward and now covers 30 to 31 gets bounds from 20 to 31.
        entry.bounds = entry.bounds.With(Bounds{entry.bounds.min - walked, entry.bounds.max - walked});
    }
    entry.layer = entry.collider->Layer() & 31;
    entry.firstBucket = FloorToInt(entry.bounds.min.z / BucketLength);
    // Bounds from 40 to 100 lie in buckets 0 to 2. The cap keeps a very long entry from standing
    // twice in a bucket, since bucket 256 is bucket 0 again.
    entry.lastBucket = std::min(FloorToInt(entry.bounds.max.z / BucketLength), entry.firstBucket + BucketCount - 1);
    for (int bucket = entry.firstBucket; bucket <= entry.lastBucket; ++bucket)
        _buckets[bucket & (BucketCount - 1)].push_back(slot);
    _ofLayer[entry.layer].push_back(slot);
}

void Physics::Unplace(int slot) {
    Entry& entry = _entries[slot];
    if (entry.lastBucket < entry.firstBucket)
        return;
    // The last slot fills the gap, so the order within a list means nothing.
    const auto takeFrom = [slot](std::vector<int>& slots) {
        *std::find(slots.begin(), slots.end(), slot) = slots.back();
        slots.pop_back();
    };
    for (int bucket = entry.firstBucket; bucket <= entry.lastBucket; ++bucket)
        takeFrom(_buckets[bucket & (BucketCount - 1)]);
    takeFrom(_ofLayer[entry.layer]);
    entry.lastBucket = entry.firstBucket - 1;
}

/// Shows each entry of these layers whose bounds reach into the area, once.
template <class Use>
void Physics::ForEachNear(const Bounds& area, std::uint32_t mask, Use use) {
    Refresh();
    // An entry may stand in several buckets, and this number marks those already seen. The given
    // function must not search in turn: that would change the number, and entries would be shown
    // again.
    ++_visit;
    const auto show = [&](int slot) {
        Entry& entry = _entries[slot];
        if (std::exchange(entry.visit, _visit) != _visit && (mask >> entry.layer & 1u) && entry.bounds.Overlaps(area))
            use(entry);
    };
    // 254 buckets of 45 make 11430. A narrower area meets at most 255 buckets, so none comes round
    // twice; a wider one goes through the layers instead. So does a width that is not a number,
    // because the comparison is negated.
    if (!(area.max.z - area.min.z < BucketLength * (BucketCount - 2))) {
        for (const auto& slots : _ofLayer)
            for (const int slot : slots)
                show(slot);
        return;
    }
    const int last = FloorToInt(area.max.z / BucketLength);
    for (int bucket = FloorToInt(area.min.z / BucketLength); bucket <= last; ++bucket)
        for (const int slot : _buckets[bucket & (BucketCount - 1)])
            show(slot);
}

// Questions

void Physics::FindObstacles(const CapsuleMover& capsule, const Bounds& reach, std::vector<Obstacle>& obstacles) {
    obstacles.clear();
    const int layer = capsule.Layer();
    ForEachNear(reach, ~0u, [&](const Entry& entry) {
        if (!entry.capsule && !entry.collider->IsTrigger() && IsSolidFor(layer, entry.layer))
            obstacles.push_back({entry.shape, entry.collider});
    });
}

int Physics::RayCast(Vec3 origin, Vec3 direction, float length, int mask, Triggers triggers, std::span<RayHit> hits) {
    const Vec3 way = Normalized(direction);
    // An endless length times a zero component would not be a number, so the box is capped. The
    // cast below still gets the full length.
    const Vec3 end = origin + way * std::min(length, 1e6f);
    std::size_t count = 0;
    ForEachNear(Bounds{origin, origin}.With(end), mask, [&](const Entry& entry) {
        if (entry.capsule || (triggers == Triggers::Ignore && entry.collider->IsTrigger()))
            return;
        const auto contact = entry.shape.Cast(origin, way, length);
        if (!contact)
            return;
        // Keeps the hits sorted as they come. In a buffer for two that holds 3 and 7, a hit at 1
        // moves 3 back and 7 drops out, while one at 9 finds no place.
        std::size_t place = count;
        while (place > 0 && hits[place - 1].distance > contact->distance)
            --place;
        if (place >= hits.size())
            return;
        count = std::min(count + 1, hits.size());
        std::move_backward(hits.begin() + place, hits.begin() + count - 1, hits.begin() + count);
        hits[place] = {origin + way * contact->distance, contact->normal, contact->distance, *entry.collider};
    });
    return static_cast<int>(count);
}

template <class Overlaps>
int Physics::Overlap(const Bounds& area, int mask, std::span<Ref<Collider>> found, Overlaps overlaps) {
    _byDistance.clear();
    const Vec3 center = area.Center();
    ForEachNear(area, mask, [&](const Entry& entry) {
        if (!entry.capsule && overlaps(entry.shape))
            _byDistance.emplace_back(Distance(entry.shape.ClosestPoint(center), center), entry.collider);
    });
    // Shapes that hold the centre all have distance 0. The id settles such ties, since the order
    // in the buckets shifts as colliders move.
    std::sort(_byDistance.begin(), _byDistance.end(), [](const auto& a, const auto& b) {
        return a.first != b.first ? a.first < b.first : a.second->InstanceId() < b.second->InstanceId();
    });
    const std::size_t count = std::min(_byDistance.size(), found.size());
    for (std::size_t i = 0; i < count; ++i)
        found[i] = *_byDistance[i].second;
    return static_cast<int>(count);
}

int RayCast(Vec3 origin, Vec3 direction, float length, int mask, Triggers triggers, std::span<RayHit> hits) {
    return World::Current().Part<Physics>().RayCast(origin, direction, length, mask, triggers, hits);
}
int OverlapBox(Vec3 center, Vec3 halfSize, int mask, std::span<Ref<Collider>> found) {
    const Bounds area{center - halfSize, center + halfSize};
    return World::Current().Part<Physics>().Overlap(area, mask, found,
                                                    [&](const Shape& shape) { return shape.Overlaps(area); });
}
int OverlapSphere(Vec3 center, float radius, int mask, std::span<Ref<Collider>> found) {
    const Bounds area{center - One * radius, center + One * radius};
    return World::Current().Part<Physics>().Overlap(
        area, mask, found, [&](const Shape& shape) { return shape.OverlapsBall(center, radius); });
}

// Volumes

void Physics::FindTouches() {
    // Brings all entries up to date before the layer lists are walked. The refresh inside
    // ForEachNear() then has nothing to do and leaves these lists alone.
    Refresh();
    _found.clear();
    for (int one = 0; one < 32; ++one) {
        const auto& ones = _ofLayer[one];
        for (int other = one; other < 32 && !ones.empty(); ++other) {
            const auto& others = _ofLayer[other];
            if (others.empty() || !NoticeEachOther(one, other))
                continue;
            // Each entry of the shorter list costs a search: one entry against 300 needs one
            // search, not 300.
            const bool fewer = ones.size() <= others.size();
            for (const int slot : fewer ? ones : others) {
                const Entry& mine = _entries[slot];
                ForEachNear(mine.bounds, 1u << (fewer ? other : one), [&](const Entry& met) {
                    if (one != other || &mine < &met)  // within a layer each finds the other
                        FindTouch(mine, met);
                });
            }
        }
    }
    // Comes last, as FindTouch() reads the way for each pair.
    for (CapsuleMover* const capsule : _capsules)
        capsule->_walked = {};
}

void Physics::FindTouch(const Entry& a, const Entry& b) {
    const auto passesAll = [](const Entry& entry) { return entry.capsule && !entry.capsule->_detectCollisions; };
    if (passesAll(a) || passesAll(b) || !(a.collider->IsTrigger() || b.collider->IsTrigger()))
        return;
    // A capsule goes first, else the lower id. So a pair with at most one capsule is stored the
    // same way in each frame, and comparing finds it again.
    const bool firstMoves = a.capsule || (!b.capsule && a.collider->InstanceId() < b.collider->InstanceId());
    const Entry& mover = firstMoves ? a : b;
    const Entry& volume = firstMoves ? b : a;
    // Taken from the shape, as the bounds of a capsule's entry also cover the way it went.
    const Bounds now = mover.shape.GetBounds();
    const Vec3 end = now.Center(), half = now.Extents();
    const Vec3 way = mover.capsule ? mover.capsule->_walked : Vec3{};
    // Being crossed anywhere on the way counts as a touch. The second test, for the end alone,
    // says whether the mover is still inside.
    if (volume.shape.IsCrossedBy(end - way, end, half))
        _found.push_back({*mover.collider, *volume.collider, volume.shape.IsCrossedBy(end, end, half)});
}

void Physics::TellTouches() {
    const auto tell = [](const Touch& touch, void (*hook)(Component&, Collider&)) {
        const auto tellOne = [hook](const Ref<Collider>& told, const Ref<Collider>& other) {
            if (!told || !other || !told->IsOn() || !other->IsOn())
                return;
            SceneObject& object = told->Object();
            for (std::size_t i = 0; i < object.Components().size() && other; ++i)
                hook(*object.Components()[i], *other);
        };
        tellOne(touch.second, touch.first);
        tellOne(touch.first, touch.second);
    };
    // Whoever is told may hide or destroy anything, himself too. So we walk copies and look again each time.
    const auto isThere = [](const std::vector<Touch>& touches, const Touch& touch) {
        return std::find(touches.begin(), touches.end(), touch) != touches.end();
    };
    _before = _touches;
    for (const Touch& touch : _before) {
        const auto now = std::find(_found.begin(), _found.end(), touch);
        if (!isThere(_touches, touch))
            continue;
        if (now != _found.end() && now->lasts) {
            tell(touch, Hooks::TriggerStay);
        } else {
            // Taken out first, so that the pair is no longer held as touching while the hooks run.
            std::erase(_touches, touch);
            tell(touch, Hooks::TriggerExit);
        }
    }
    for (const Touch& touch : _found) {
        if (isThere(_before, touch) || !touch.first || !touch.second || !touch.first->IsOn() || !touch.second->IsOn())
            continue;
        // Stored before the hooks run: if one of them turns a collider off, Remove() drops the
        // pair, and the erase below finds nothing and tells no exit.
        _touches.push_back(touch);
        tell(touch, Hooks::TriggerEnter);
        if (!touch.lasts && std::erase(_touches, touch) > 0)
            tell(touch, Hooks::TriggerExit);
    }
}

}  // namespace Engine
