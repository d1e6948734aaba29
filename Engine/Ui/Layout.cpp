/*
 * Lays out rectangles from the wishes of the components beside and below them. Changes call
 * MarkLayout, which finds the topmost rectangle they can affect and puts it on the list in
 * Layouts; the list is worked off in two phases of a frame, or at once through LayoutAllNow. Each
 * marked root is walked twice, all widths before all heights, and at each node a fit comes first,
 * then the group, then the children. Wishes travel the other way: a group answers WishAlong by
 * asking WishOf for each child, which may ask further groups below. Nothing of this is cached, so
 * a wish reflects the sizes at the moment of asking.
 */
#include "Engine/Ui/Layout.h"

#include "Engine/SceneObject.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/World.h"

#include <climits>

namespace Engine {

namespace {

bool IsWide(Axis axis) { return axis == Axis::Horizontal; }
float Along(Axis axis, Vec2 size) { return IsWide(axis) ? size.x : size.y; }

/// What all sources beside a rectangle want together.
Wish WishOf(const RectTransform& place, Axis axis) {
    Wish all;
    int minimumBy = INT_MIN, preferredBy = INT_MIN, flexibleBy = INT_MIN;
    // Minimum, preferred and flexible are each decided on their own. An element of priority 1 that
    // prefers 80 beats a group of priority 0 that prefers 200, in whichever order they come, yet
    // if the element has no minimum, that of the group still counts.
    const auto take = [](float wish, int priority, float& best, int& by) {
        if (wish < 0.0f || priority < by)
            return;
        best = priority > by ? wish : std::max(best, wish);
        by = priority;
    };
    for (const auto& component : place.Object().Components()) {
        const LayoutSource* const source = component->IsEnabled() ? As<LayoutSource>(*component) : nullptr;
        if (!source)
            continue;
        const Wish wish = source->WishAlong(axis);
        take(wish.minimum, wish.priority, all.minimum, minimumBy);
        take(wish.preferred, wish.priority, all.preferred, preferredBy);
        take(wish.flexible, wish.priority, all.flexible, flexibleBy);
    }
    // Without any wish the present size becomes the minimum, and two lines on also the preferred
    // length, so the child keeps its size.
    if (all.minimum < 0.0f && all.preferred < 0.0f && all.flexible < 0.0f)
        all.minimum = Along(axis, place.Size());
    // From here on nothing is negative and preferred is at least minimum. The sums and the growth
    // in ArrangeAlong rely on that.
    all.minimum = std::max(all.minimum, 0.0f);
    all.preferred = std::max(all.preferred, all.minimum);
    all.flexible = std::max(all.flexible, 0.0f);
    return all;
}

bool IsArranged(const SceneObject& child) {
    if (!child.IsActive() || !child.GetTransform().Rectangle())
        return false;
    // The first element that is on decides; one that is switched off counts as if it were not
    // there.
    for (const auto& component : child.Components())
        if (const auto* element = As<LayoutElement>(*component); element && element->IsEnabled())
            return !element->Values().isIgnored;
    return true;
}
template <class Work>
void ForEachArranged(const Transform& node, Work work) {
    for (int i = 0; i < node.ChildCount(); ++i)
        if (IsArranged(node.Child(i).Object()))
            work(*node.Child(i).Rectangle());
}
int CountArranged(const Transform& node) {
    int count = 0;
    ForEachArranged(node, [&](RectTransform&) { ++count; });
    return count;
}

/// `start` counts from the left, or from the top.
void Put(RectTransform& child, Axis axis, float start, float length) {
    // Both anchors of the axis move to the left or top edge, so the size delta is the length
    // itself. The place is that of the pivot: start 10, length 50 and pivot 0.5 give x = 35, or y
    // = -35 since y points up. The other axis is written back as it was read.
    Vec2 min = child.AnchorMin(), max = child.AnchorMax(), size = child.SizeDelta();
    Vec3 place = child.AnchoredPosition();
    if (IsWide(axis)) {
        min.x = max.x = 0.0f;
        size.x = length;
        place.x = start + child.Pivot().x * length;
    } else {
        min.y = max.y = 1.0f;
        size.y = length;
        place.y = -start - (1.0f - child.Pivot().y) * length;
    }
    if (min != child.AnchorMin())
        child.SetAnchorMin(min);
    if (max != child.AnchorMax())
        child.SetAnchorMax(max);
    child.SetSizeDelta(size);
    child.SetAnchoredPosition(place);
}

void LayoutAlong(RectTransform& root, Axis axis) {
    const SceneObject& object = root.Object();
    if (!object.IsActive())
        return;
    for (const auto& component : object.Components())  // first: the group shares out what it has
        if (const auto* fit = As<FitToContent>(*component); fit && fit->IsEnabled())
            fit->Fit(axis);
    for (const auto& component : object.Components())
        if (const auto* group = As<LayoutGroup>(*component); group && group->IsEnabled())
            group->Arrange(axis);
    // Children come after their parent because a group below shares out the size that the parent
    // has just given it. The walk goes on through nodes without a group, but not past a child
    // without a rectangle.
    const Transform& node = root.GetTransform();
    for (int i = 0; i < node.ChildCount(); ++i)
        if (RectTransform* const child = node.Child(i).Rectangle())
            LayoutAlong(*child, axis);
}

}  // namespace

/// Knows which groups wait to be laid out.
class Layouts final : public FramePart {
public:
    void Run(Phase phase) override {
        if (phase == Phase::Arrangement || phase == Phase::Layout)
            LayoutAll();
    }
    void LayoutAll() {
        constexpr int atMost = 4;  // passes: who is told of his new size may mark another layout, but not for ever
        for (int pass = 0; pass < atMost; ++pass) {
            // Catches groups whose size was changed from elsewhere without a mark. A new group
            // starts with an arranged size of -1, so it differs at first. MarkLayout adds to
            // `marked` only and leaves the list walked here alone.
            for (const LayoutGroup* group : groups)
                if (group->GetTransform().Rectangle() &&
                    group->GetTransform().Rectangle()->Size() != group->_arrangedSize)
                    MarkLayout(group->GetTransform());
            if (marked.empty())
                return;
            // Marks made during the layout land in the emptied `marked` and not in the list being
            // walked. They are for the next pass, or after the last pass for the next call. Roots
            // that are not active in the tree are dropped here.
            _taken.swap(marked);
            for (const Ref<RectTransform>& root : _taken)
                if (root && root->Object().IsActiveInTree())
                    LayoutNow(*root);
            _taken.clear();
            // Sizes that this pass itself has given must not look like changes from elsewhere in
            // the next one, so all groups note theirs afterwards.
            for (LayoutGroup* group : groups)
                if (group->GetTransform().Rectangle())
                    group->_arrangedSize = group->GetTransform().Rectangle()->Size();
        }
    }

    std::vector<LayoutGroup*> groups;  // that are on
    std::vector<Ref<RectTransform>> marked;

private:
    std::vector<Ref<RectTransform>> _taken;
};
static const RegisteredPart<Layouts> layouts;

void MarkLayout(const Transform& node) {
    RectTransform* top = nullptr;  // whose size may follow from that of the node
    // Climbs while each parent has a group or a fit that is on, and stops at the first without.
    // The node itself may have neither, like a plain label: in a row within a column, it is the
    // column that gets marked. If nothing arranges the node, nothing is marked.
    for (const Transform* place = &node; place; place = place->Parent()) {
        const bool arranges = place->Object().Search(Scope::Self, [](Component& each) {
            return each.IsEnabled() && (As<LayoutGroup>(each) || As<FitToContent>(each));
        });
        if (arranges)
            top = place->Rectangle();
        else if (place != &node)
            break;
    }
    auto& marked = World::Current().Part<Layouts>().marked;
    if (top && std::ranges::find(marked, Ref<RectTransform>(top)) == marked.end())
        marked.emplace_back(top);
}
void LayoutNow(RectTransform& root) {
    LayoutAlong(root, Axis::Horizontal);  // first: how high a text is depends on its width
    LayoutAlong(root, Axis::Vertical);
}
void LayoutAllNow() { World::Current().Part<Layouts>().LayoutAll(); }

void LayoutElement::SetValues(const LayoutValues& values) {
    // Equal values mark nothing, so setting the same ones again costs no layout.
    if (values == _values)
        return;
    _values = values;
    MarkLayout(GetTransform());
}
Wish LayoutElement::WishAlong(Axis axis) const {
    return IsWide(axis) ? Wish{_values.minWidth, _values.preferredWidth, _values.flexibleWidth, _values.priority}
                        : Wish{_values.minHeight, _values.preferredHeight, _values.flexibleHeight, _values.priority};
}
void LayoutElement::OnEnabled() { MarkLayout(GetTransform()); }
void LayoutElement::OnDisabled() { MarkLayout(GetTransform()); }

void LayoutGroup::OnEnabled() {
    // The list holds bare pointers, so OnDisabled has to take the group out again.
    World::Current().Part<Layouts>().groups.push_back(this);
    MarkLayout(GetTransform());
}
void LayoutGroup::OnDisabled() {
    std::erase(World::Current().Part<Layouts>().groups, this);
    MarkLayout(GetTransform());
}

// Vertical places are counted from the top, hence the top padding in w and not the bottom one in
// y.
float LayoutGroup::PaddingBefore(Axis axis) const { return IsWide(axis) ? _padding.x : _padding.w; }
float LayoutGroup::PaddingOf(Axis axis) const {
    return IsWide(axis) ? _padding.x + _padding.z : _padding.y + _padding.w;
}

int LayoutGroup::ColumnCount() const {
    if (_columns > 0)
        return _columns;
    // One spacing is added because n cells have only n - 1 gaps. With 320 inside, cells of 100 and
    // a spacing of 10, that is 330 / 110 = 3 columns. The width must be final before rows are
    // counted, which is why heights come second.
    const float width = GetTransform().Rectangle()->Size().x - PaddingOf(Axis::Horizontal) + _spacing.x;
    const float step = _cellSize.x + _spacing.x;
    constexpr float rounding = 0.01f;  // cells that fit exactly must fit
    return step > 0.0f ? std::max(1, static_cast<int>((width + rounding) / step)) : 1;
}
int LayoutGroup::CellCount(Axis axis, int children) const {
    const int columns = ColumnCount();
    // Rounds up: 7 children in 3 columns need (7 + 2) / 3 = 3 rows, and no children need none.
    return IsWide(axis) ? columns : (children + columns - 1) / columns;
}

Wish LayoutGroup::WishAlong(Axis axis) const {
    const float gap = Along(axis, _spacing), padding = PaddingOf(axis);
    if (_kind == Kind::Grid) {
        const auto cells = static_cast<float>(CellCount(axis, CountArranged(GetTransform())));
        const float length = padding + std::max(0.0f, cells * (Along(axis, _cellSize) + gap) - gap);
        // Priority 0 is below the default 1 of a LayoutElement, so an element beside the group can
        // overrule what the group works out.
        return {length, length, -1.0f, 0};
    }
    if (_kind == Kind::Flow && !IsWide(axis)) {
        const float length = padding + FlowThrough([](RectTransform&, Vec2, Vec2) {}).y;
        return {length, length, 0.0f, 0};
    }
    // True for the width of a row and the height of a column: there the wishes of the children add
    // up. Otherwise the largest counts, also for the width of a flow, which wishes to be as wide
    // as its widest child.
    const bool isAlong = (_kind == Kind::Row) == IsWide(axis);
    Wish all{0.0f, 0.0f, 0.0f, 0};
    int count = 0;
    ForEachArranged(GetTransform(), [&](const RectTransform& child) {
        const Wish wish = WishOf(child, axis);
        all.minimum = isAlong ? all.minimum + wish.minimum : std::max(all.minimum, wish.minimum);
        all.preferred = isAlong ? all.preferred + wish.preferred : std::max(all.preferred, wish.preferred);
        all.flexible = isAlong ? all.flexible + wish.flexible : std::max(all.flexible, wish.flexible);
        ++count;
    });
    const float between = isAlong && count > 1 ? gap * static_cast<float>(count - 1) : 0.0f;
    all.minimum += padding + between;
    all.preferred += padding + between;
    return all;
}

void LayoutGroup::Arrange(Axis axis) const {
    if (_kind == Kind::Grid)
        ArrangeCells(axis);
    else if (_kind == Kind::Flow)
        ArrangeLines(axis);
    else if ((_kind == Kind::Row) == IsWide(axis))
        ArrangeAlong(axis);
    else
        ArrangeAcross(axis);
}

void LayoutGroup::ArrangeCells(Axis axis) const {
    const int columns = ColumnCount();
    const float length = Along(axis, _cellSize), gap = Along(axis, _spacing);
    const auto cells = static_cast<float>(CellCount(axis, CountArranged(GetTransform())));
    const float room = Along(axis, GetTransform().Rectangle()->Size()) - PaddingOf(axis);
    // The cells are aligned as one block, with unused columns counted in. The y of the alignment
    // is turned round because 1 means top, where the start is 0.
    const float spare = std::max(0.0f, room - (cells * (length + gap) - gap));
    const float start = PaddingBefore(axis) + spare * (IsWide(axis) ? _align.x : 1.0f - _align.y);
    int index = 0;
    ForEachArranged(GetTransform(), [&](RectTransform& child) {
        const int cell = IsWide(axis) ? index % columns : index / columns;
        Put(child, axis, start + static_cast<float>(cell) * (length + gap), length);
        ++index;
    });
}

void LayoutGroup::ArrangeAlong(Axis axis) const {
    Wish all{0.0f, 0.0f, 0.0f, 0};
    int count = 0;
    ForEachArranged(GetTransform(), [&](const RectTransform& child) {
        const Wish wish = WishOf(child, axis);
        all.minimum += wish.minimum;
        all.preferred += wish.preferred;
        all.flexible += wish.flexible;
        ++count;
    });
    const float gap = Along(axis, _spacing);
    // Without children there are no gaps, rather than minus one.
    const float room = Along(axis, GetTransform().Rectangle()->Size()) - PaddingOf(axis) -
                       gap * static_cast<float>(std::max(count, 1) - 1);
    // Two children with minimum 50 and preferred 100 in a room of 150 get a growth of (150 - 100)
    // / (200 - 100) = 0.5, so 75 each. With less room than the minimums need, growth is 0 and the
    // children run over the end. Where nothing can grow, 1 avoids dividing by zero.
    const float growth = all.preferred > all.minimum
                             ? std::clamp((room - all.minimum) / (all.preferred - all.minimum), 0.0f, 1.0f)
                             : 1.0f;
    const float rest = std::max(0.0f, room - all.preferred);
    float at = PaddingBefore(axis);
    // Flexible children use up the rest, so there is something to align only without them.
    if (all.flexible <= 0.0f)
        at += rest * (IsWide(axis) ? _align.x : 1.0f - _align.y);
    ForEachArranged(GetTransform(), [&](RectTransform& child) {
        const Wish wish = WishOf(child, axis);
        float length = std::lerp(wish.minimum, wish.preferred, growth);
        // A rest of 60 between flexible shares of 1 and 2 is split into 20 and 40.
        if (all.flexible > 0.0f)
            length += rest * wish.flexible / all.flexible;
        Put(child, axis, at, length);
        at += length + gap;
    });
}

void LayoutGroup::ArrangeAcross(Axis axis) const {
    const float room = Along(axis, GetTransform().Rectangle()->Size()) - PaddingOf(axis);
    ForEachArranged(GetTransform(), [&](RectTransform& child) {
        const Wish wish = WishOf(child, axis);
        const float wanted = wish.flexible > 0.0f ? room : std::min(wish.preferred, room);
        // The minimum wins even over the room. The child then sticks out, divided by the
        // alignment: 120 in a room of 100 at 0.5 starts 10 before the padding.
        const float length = std::max(wish.minimum, wanted);
        Put(child, axis, PaddingBefore(axis) + (room - length) * (IsWide(axis) ? _align.x : 1.0f - _align.y), length);
    });
}

/// Tells the work where each child stands, from the upper left corner, and how large it is; gives the size of all.
/// Heights are right only when widths have been shared out.
template <class Work>
Vec2 LayoutGroup::FlowThrough(Work work) const {
    constexpr float rounding = 0.01f;  // what fits exactly must fit
    const float room = GetTransform().Rectangle()->Size().x - PaddingOf(Axis::Horizontal) + rounding;
    Vec2 at, all;
    float lineHeight = 0.0f;
    ForEachArranged(GetTransform(), [&](RectTransform& child) {
        const Wish across = WishOf(child, Axis::Horizontal);
        const bool isWholeLine = across.flexible > 0.0f;
        // `room` includes the rounding, so it is taken off again for a child that fills its line.
        const Vec2 size{isWholeLine ? std::max(across.minimum, room - rounding)
                                    : std::max(across.minimum, std::min(across.preferred, room)),
                        WishOf(child, Axis::Vertical).preferred};
        // The first child of a line is not moved on, even if it is too wide, or it would leave an
        // empty line. In a room of 300 with spacing 10, children of 120 stand at 0 and 130; the
        // third would reach 380 and starts a new line.
        if (at.x > 0.0f && at.x + size.x > room) {
            at = {0.0f, at.y + lineHeight + _spacing.y};
            lineHeight = 0.0f;
        }
        work(child, at, size);
        lineHeight = std::max(lineHeight, size.y);
        all = {std::max(all.x, at.x + size.x), at.y + lineHeight};
        at.x += size.x + _spacing.x;
    });
    return all;
}

void LayoutGroup::ArrangeLines(Axis axis) const {
    const float room = Along(axis, GetTransform().Rectangle()->Size()) - PaddingOf(axis);
    // A first run only measures, since the alignment needs the size of all lines together. They
    // are moved as one block, so each line begins at the same x.
    const float taken = Along(axis, FlowThrough([](RectTransform&, Vec2, Vec2) {}));
    const float start =
        PaddingBefore(axis) + std::max(0.0f, room - taken) * (IsWide(axis) ? _align.x : 1.0f - _align.y);
    // Line breaks follow from the horizontal wishes, also when heights are arranged. When widths
    // are arranged, heights may still be out of date, but then only x is used.
    FlowThrough([&](RectTransform& child, Vec2 at, Vec2 size) {
        Put(child, axis, start + Along(axis, at), Along(axis, size));
    });
}

void FitToContent::Fit(Axis axis) const {
    // If nothing beside it has a wish, WishOf gives the present size and the rectangle stays as it
    // is.
    if (RectTransform* const own = GetTransform().Rectangle(); own && (IsWide(axis) ? _width : _height))
        own->SetSize(axis, WishOf(*own, axis).preferred);
}
void FitToContent::OnEnabled() { MarkLayout(GetTransform()); }

static void Describe(TypeBuilder<LayoutValues>& type) {
    type.Field<&LayoutValues::isIgnored>()
        .Field<&LayoutValues::minWidth>()
        .Field<&LayoutValues::minHeight>()
        .Field<&LayoutValues::preferredWidth>()
        .Field<&LayoutValues::preferredHeight>()
        .Field<&LayoutValues::flexibleWidth>()
        .Field<&LayoutValues::flexibleHeight>()
        .Field<&LayoutValues::priority>();
}
void Describe(TypeBuilder<LayoutElement>& type) { type.Base<Component>().Field("values", &LayoutElement::_values); }
void Describe(TypeBuilder<LayoutGroup>& type) {
    // The arranged size is left out: it is a note for Layouts at run time, not content.
    type.Base<Component>()
        .Field("kind", &LayoutGroup::_kind)
        .Field("spacing", &LayoutGroup::_spacing)
        .Field("padding", &LayoutGroup::_padding)
        .Field("align", &LayoutGroup::_align)
        .Field("cellSize", &LayoutGroup::_cellSize)
        .Field("columns", &LayoutGroup::_columns);
}
void Describe(TypeBuilder<FitToContent>& type) {
    type.Base<Component>().Field("width", &FitToContent::_width).Field("height", &FitToContent::_height);
}
static const Described<LayoutValues> values;
static const Described<LayoutElement> element;
static const Described<LayoutGroup> group;
static const Described<FitToContent> fit;

}  // namespace Engine
