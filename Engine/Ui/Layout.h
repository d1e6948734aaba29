#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

namespace Engine {

class RectTransform;

/// How long something should be along one axis; -1 is no wish.
struct Wish {
    float minimum = -1.0f;
    float preferred = -1.0f;
    float flexible = -1.0f;  // its share of the room that is left
    int priority = 0;        // the highest one that has a wish decides; among equals the larger wish
};

/// Whoever beside a rectangle knows how large it should be: an element, a group, a label.
struct LayoutSource {
    virtual Wish WishAlong(Axis axis) const = 0;

protected:
    ~LayoutSource() = default;
};

struct LayoutValues {
    bool isIgnored = false;  // by the group above it
    float minWidth = -1.0f;
    float minHeight = -1.0f;
    float preferredWidth = -1.0f;
    float preferredHeight = -1.0f;
    float flexibleWidth = -1.0f;
    float flexibleHeight = -1.0f;
    int priority = 1;
    friend bool operator==(const LayoutValues&, const LayoutValues&) = default;
};

/// Says how large its rectangle should be in a group. Switched off it says nothing.
class LayoutElement final : public Component, public LayoutSource {
public:
    const LayoutValues& Values() const { return _values; }
    void SetValues(const LayoutValues& values);
    Wish WishAlong(Axis axis) const override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(TypeBuilder<LayoutElement>& type);
    LayoutValues _values;
};

/// Places its active children one after the other, in the order of their siblings.
///
/// In a row or column each gets its minimum, then all grow in one proportion to what they prefer, then the
/// rest goes to the flexible ones. A child without any wish keeps its size. Changes only mark; the work is
/// done once, before lists look at their rows and again before the frame is drawn.
///
/// A flow is a column in which several stand side by side where there is room. A flexible child has a line of its own.
class LayoutGroup final : public Component, public LayoutSource {
public:
    enum class Kind { Row, Column, Grid, Flow };

    Wish WishAlong(Axis axis) const override;
    void Arrange(Axis axis) const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Layouts;
    friend void Describe(TypeBuilder<LayoutGroup>& type);

    int ColumnCount() const;
    int CellCount(Axis axis, int children) const;
    float PaddingBefore(Axis axis) const;  // at the left, or at the top
    float PaddingOf(Axis axis) const;      // both together
    void ArrangeCells(Axis axis) const;
    void ArrangeAlong(Axis axis) const;
    void ArrangeAcross(Axis axis) const;
    void ArrangeLines(Axis axis) const;
    template <class Work>
    Vec2 FlowThrough(Work work) const;

    // Set in content.
    Kind _kind = Kind::Row;
    Vec2 _spacing;
    Vec4 _padding;            // left, bottom, right, top
    Vec2 _align{0.5f, 0.5f};  // of the children together: 0 left or bottom, 1 right or top
    Vec2 _cellSize{100.0f, 100.0f};
    int _columns = 0;  // 0: as many as fit

    Vec2 _arrangedSize{-1.0f, -1.0f};
};

/// Gives its rectangle the size that the group or label beside it prefers.
class FitToContent final : public Component {
public:
    void Fit(Axis axis) const;

protected:
    void OnEnabled() override;

private:
    friend void Describe(TypeBuilder<FitToContent>& type);
    bool _width = true;
    bool _height = true;
};

/// Something there is new, gone, or wants to be of another size.
void MarkLayout(const Transform& node);

void LayoutNow(RectTransform& root);  // with all below it
void LayoutAllNow();                  // whatever is marked: sizes and places are final on return

}  // namespace Engine
