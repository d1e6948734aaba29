/*
 * Does the arithmetic for rotations, transforms, boxes, colours and eased motion. The functions
 * keep no state of their own; the velocity that a caller lends to SmoothDamp is what carries over
 * from one call to the next. Products read from right to left, for Quat and Mat4 alike: the right
 * factor acts first. Rotations are taken to be unit quaternions, and neither the products nor
 * Placed normalize them again. Degenerate input such as a zero direction or a singular matrix gets
 * a plain default instead of a division by zero.
 */
#include "Engine/Math.h"

#include "Engine/Text.h"

#include <array>
#include <limits>

namespace Engine {

// Lengths up to 1e-5 count as zero, so callers can compare the result with Vec3{} to detect a
// missing direction, as LookRotation does.
Vec3 Normalized(Vec3 a) {
    const float length = Length(a);
    return length > 1e-5f ? a / length : Vec3{};
}

/// The axis is 1 long.
static Quat About(Vec3 axis, float degrees) {
    // A quaternion holds half the angle: 90 degrees about Up gives sine and cosine of 45, so (0,
    // 0.7071, 0, 0.7071).
    float sine, cosine;
    sincosf(degrees * ToRadians * 0.5f, &sine, &cosine);  // together they take half the time
    return {axis.x * sine, axis.y * sine, axis.z * sine, cosine};
}
Quat Quat::AboutAxis(Vec3 axis, float degrees) { return About(Normalized(axis), degrees); }
Quat Quat::FromEuler(Vec3 degrees) {
    const Quat turned = About(Up, degrees.y);
    // About with 0 degrees is the identity, so the two products below would change nothing here.
    if (degrees.x == 0.0f && degrees.z == 0.0f)  // most things, all coins among them
        return turned;
    return turned * About(Right, degrees.x) * About(Forward, degrees.z);
}
Vec3 Quat::ToEuler() const {
    // Rows of the matrix of y * x * z: -sin x stands alone, and tells whether y and z can be told apart.
    const float minusSinX = 2.0f * (y * z - x * w);
    Vec3 angles;
    // Beyond this limit x is within about 0.08 degrees of straight up or down, where both atan2
    // calls below would get arguments near 0 and return mostly rounding noise.
    if (std::abs(minusSinX) < 0.999999f) {
        angles.x = std::asin(-minusSinX);
        angles.y = std::atan2(2.0f * (x * z + y * w), 1.0f - 2.0f * (x * x + y * y));
        angles.z = std::atan2(2.0f * (x * y + z * w), 1.0f - 2.0f * (x * x + z * z));
    } else {
        angles.x = std::copysign(Pi / 2.0f, -minusSinX);
        // Here y and z turn about the same line, so z stays 0 and y takes the whole turn: (90, 50,
        // 20) comes back as (90, 30, 0), the same rotation.
        angles.y = std::atan2(-2.0f * (x * z - y * w), 1.0f - 2.0f * (y * y + z * z));
    }
    for (int axis = 0; axis < 3; ++axis) {
        const float degrees = angles[axis] * ToDegrees;
        // Moves negative angles into 0 to 360, so -90 becomes 270. Rounding noise just below 0
        // becomes 0, else it would read as 359.9999.
        angles[axis] = degrees < 0.0f ? (degrees > -1e-4f ? 0.0f : degrees + 360.0f) : degrees;
    }
    return angles;
}
Quat operator*(Quat a, Quat b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
            a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}
// Two cross products take the place of a matrix; this holds for unit quaternions only. With q =
// (0, 0.7071, 0, 0.7071) and v = Forward, twice is (1.4142, 0, 0), and the sum is (0, 0, 1) + (1,
// 0, 0) + (0, 0, -1) = Right.
Vec3 operator*(Quat q, Vec3 v) {
    const Vec3 axis{q.x, q.y, q.z};
    const Vec3 twice = Cross(axis, v) * 2.0f;
    return v + twice * q.w + Cross(axis, twice);
}
// A zero quaternion becomes the identity, since w is 1 by default.
Quat Normalized(Quat q) {
    const float length = std::sqrt(Dot(q, q));
    return length > 0.0f ? Quat{q.x / length, q.y / length, q.z / length, q.w / length} : Quat{};
}
Quat Slerp(Quat a, Quat b, float t) {
    t = Clamp01(t);
    float cosine = Dot(a, b);
    // q and -q are the same rotation. Turning b's sign makes the path take the shorter way round.
    if (cosine < 0.0f) {
        b = {-b.x, -b.y, -b.z, -b.w};
        cosine = -cosine;
    }
    float keep = 1.0f - t, take = t;
    // The limit also keeps sin(angle) away from 0, and acos away from a cosine that rounding has
    // pushed above 1.
    if (cosine < 0.99f) {  // below 16 degrees the straight way differs by less than a hundredth of one
        const float angle = std::acos(cosine);
        keep = std::sin(keep * angle) / std::sin(angle);
        take = std::sin(take * angle) / std::sin(angle);
    }
    // The straight mix gives a quaternion shorter than 1, which must be stretched back to stay a
    // rotation.
    return Normalized(
        Quat{a.x * keep + b.x * take, a.y * keep + b.y * take, a.z * keep + b.z * take, a.w * keep + b.w * take});
}
// Builds three perpendicular axes, z along forward and y as near to up as it can be, then turns
// that matrix into a quaternion. Which of the four formulas is used depends on the diagonal, so
// that the divisor s stays well away from 0.
Quat LookRotation(Vec3 forward, Vec3 up) {
    const Vec3 z = Normalized(forward);
    if (z == Vec3{})
        return {};
    Vec3 x = Normalized(Cross(up, z));
    // The cross product vanishes when up is zero or parallel to forward. Another helper axis steps
    // in, and it is Forward where z itself is nearly vertical, as Up would fail again.
    if (x == Vec3{})
        x = Normalized(Cross(std::abs(z.y) > 0.9f ? Forward : Up, z));
    const Vec3 y = Cross(z, x);
    const float trace = x.x + y.y + z.z;
    // The trace plus 1 is 4 * w * w. Without any turn it is 4, so s is 4 and w is 1.
    if (trace > 0.0f) {
        const float s = std::sqrt(trace + 1.0f) * 2.0f;
        return {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, s * 0.25f};
    }
    if (x.x > y.y && x.x > z.z) {
        const float s = std::sqrt(1.0f + x.x - y.y - z.z) * 2.0f;
        return {s * 0.25f, (y.x + x.y) / s, (z.x + x.z) / s, (y.z - z.y) / s};
    }
    // A half turn about y ends here: the diagonal is (-1, 1, -1), s is 4, and the result is (0, 1,
    // 0, 0).
    if (y.y > z.z) {
        const float s = std::sqrt(1.0f + y.y - x.x - z.z) * 2.0f;
        return {(y.x + x.y) / s, s * 0.25f, (z.y + y.z) / s, (z.x - x.z) / s};
    }
    const float s = std::sqrt(1.0f + z.z - x.x - y.y) * 2.0f;
    return {(z.x + x.z) / s, (z.y + y.z) / s, s * 0.25f, (x.y - y.x) / s};
}

// Scales first, then rotates, then moves. The first three columns are the images of the axes, each
// multiplied by its own scale.
Mat4 Mat4::Placed(Vec3 position, Quat q, Vec3 scale) {
    const float x = q.x * 2.0f, y = q.y * 2.0f, z = q.z * 2.0f;
    const Vec3 right = Vec3{1.0f - (q.y * y + q.z * z), z * q.w + q.x * y, q.x * z - y * q.w} * scale.x;
    const Vec3 up = Vec3{q.y * x - z * q.w, 1.0f - (q.z * z + q.x * x), x * q.w + q.y * z} * scale.y;
    const Vec3 forward = Vec3{y * q.w + q.z * x, q.z * y - x * q.w, 1.0f - (q.x * x + q.y * y)} * scale.z;
    return {{{right.x, right.y, right.z, 0},
             {up.x, up.y, up.z, 0},
             {forward.x, forward.y, forward.z, 0},
             {position.x, position.y, position.z, 1}}};
}
Mat4 operator*(const Mat4& a, const Mat4& b) {
    Mat4 result;
    for (int i = 0; i < 4; ++i) {
        // Column i of the product is a applied to column i of b, which is why b acts first.
        const Mat4::Column by = b.m[i];
        result.m[i] = a.m[0] * by[0] + a.m[1] * by[1] + a.m[2] * by[2] + a.m[3] * by[3];
    }
    return result;
}
Vec3 Mat4::Direction(Vec3 d) const {
    const Column sum = m[0] * d.x + m[1] * d.y + m[2] * d.z;
    return {sum[0], sum[1], sum[2]};
}
// The fourth row is not used and nothing is divided by w, so a projective matrix needs that step
// done elsewhere.
Vec3 Mat4::Point(Vec3 p) const { return Direction(p) + Position(); }
Mat4 Mat4::Inverse() const {
    // Gauss and Jordan, with the largest pivot of each column.
    double rows[4][8] = {};
    // Each row holds the matrix on the left and the identity on the right. The steps that turn the
    // left half into the identity turn the right half into the inverse, row swaps included.
    for (int row = 0; row < 4; ++row) {
        for (int column = 0; column < 4; ++column)
            rows[row][column] = m[column][row];
        rows[row][4 + row] = 1.0;
    }
    for (int column = 0; column < 4; ++column) {
        int pivot = column;
        for (int row = column + 1; row < 4; ++row)
            if (std::abs(rows[row][column]) > std::abs(rows[pivot][column]))
                pivot = row;
        // No pivot means that the matrix is singular. The caller then gets the identity, with no
        // other sign of it.
        if (rows[pivot][column] == 0.0)
            return {};
        std::swap(rows[pivot], rows[column]);
        const double scale = 1.0 / rows[column][column];
        for (double& cell : rows[column])
            cell *= scale;
        for (int row = 0; row < 4; ++row)
            if (const double factor = rows[row][column]; row != column && factor != 0.0)
                for (int i = 0; i < 8; ++i)
                    rows[row][i] -= factor * rows[column][i];
    }
    Mat4 result;
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column)
            result.m[column][row] = static_cast<float>(rows[row][4 + column]);
    return result;
}

Bounds Bounds::Moved(const Mat4& transform) const {
    const Vec3 center = transform.Point(Center()), extents = Extents();
    // Absolute values add up the farthest reach along each axis, which spares moving eight
    // corners. A box with extents of 1, turned 45 degrees about y, reaches 0.7071 + 0.7071 =
    // 1.4142 along x and z.
    const Mat4::Column grown = __builtin_elementwise_abs(transform.m[0]) * extents.x +
                               __builtin_elementwise_abs(transform.m[1]) * extents.y +
                               __builtin_elementwise_abs(transform.m[2]) * extents.z;
    const Vec3 reach{grown[0], grown[1], grown[2]};
    return {center - reach, center + reach};
}
// Only ever grows the box. A default Bounds is the point at the origin, so growing from one keeps
// the origin inside.
Bounds Bounds::With(Vec3 p) const {
    return {{std::min(min.x, p.x), std::min(min.y, p.y), std::min(min.z, p.z)},
            {std::max(max.x, p.x), std::max(max.y, p.y), std::max(max.z, p.z)}};
}

std::optional<Color> ParseHtmlColor(std::string_view text) {
    struct Named {
        std::string_view name;
        std::uint32_t rgb;
    };
    static constexpr std::array<Named, 16> names{{{"black", 0x000000},
                                                  {"silver", 0xC0C0C0},
                                                  {"gray", 0x808080},
                                                  {"white", 0xFFFFFF},
                                                  {"maroon", 0x800000},
                                                  {"red", 0xFF0000},
                                                  {"purple", 0x800080},
                                                  {"fuchsia", 0xFF00FF},
                                                  {"green", 0x008000},
                                                  {"lime", 0x00FF00},
                                                  {"olive", 0x808000},
                                                  {"yellow", 0xFFFF00},
                                                  {"navy", 0x000080},
                                                  {"blue", 0x0000FF},
                                                  {"teal", 0x008080},
                                                  {"aqua", 0x00FFFF}}};
    // Takes red in the highest byte and alpha in the lowest.
    const auto fromBytes = [](std::uint32_t rgba) {
        const auto part = [&](int shift) { return (rgba >> shift & 0xFF) / 255.0f; };
        return Color{part(24), part(16), part(8), part(0)};
    };
    for (const Named& named : names)
        if (AreEqualInAnyCase(text, named.name))
            return fromBytes(named.rgb << 8 | 0xFF);
    // Wraps round for empty text, which the next line turns away before digits counts.
    const std::size_t digits = text.size() - 1;
    if (text.empty() || text[0] != '#' || (digits != 3 && digits != 4 && digits != 6 && digits != 8))
        return std::nullopt;
    std::uint32_t rgba = 0;
    for (const char c : text.substr(1)) {
        // Setting this bit makes capitals small: 'F' becomes 'f', worth 15. Decimal digits are
        // tested on c itself.
        const char lower = c | 0x20;
        const int digit = c >= '0' && c <= '9' ? c - '0' : lower >= 'a' && lower <= 'f' ? lower - 'a' + 10 : -1;
        if (digit < 0)
            return std::nullopt;
        rgba = rgba << 4 | static_cast<std::uint32_t>(digit);
        // Short forms double each digit: "#F80" gathers FF8800, and the last line adds FF for full
        // alpha.
        if (digits < 6)
            rgba = rgba << 4 | static_cast<std::uint32_t>(digit);
    }
    return fromBytes(digits == 3 || digits == 6 ? rgba << 8 | 0xFF : rgba);
}

// Converting a float that does not fit an int is undefined in C++, so NaN and both ends are
// handled before the cast.
static int ToInt(float whole) {
    if (std::isnan(whole))
        return 0;
    // The largest int has no exact float; this is the first float above it.
    if (whole >= 2147483648.0f)
        return std::numeric_limits<int>::max();
    if (whole <= -2147483648.0f)
        return std::numeric_limits<int>::min();
    return static_cast<int>(whole);
}
int FloorToInt(float value) { return ToInt(std::floor(value)); }
int NearestInt(float value) { return ToInt(std::nearbyint(value)); }
// The tolerance is a millionth of the larger size, so 0.001 at 1000. The tiny second bound lets 0
// equal 0 under the strict comparison.
bool Approximately(float a, float b) {
    return std::abs(a - b) <
           std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8.0f * std::numeric_limits<float>::denorm_min());
}
Vec3 MoveTowards(Vec3 current, Vec3 target, float step) {
    const Vec3 way = target - current;
    const float length = Length(way);
    // Arriving within one step returns the target exactly. The test for 0 matters when step is
    // negative, which moves away from the target.
    return length <= step || length == 0.0f ? target : current + way * (step / length);
}
// From 350 to 10, Repeat turns -340 into 20; from 10 to 350 it gives 340, which becomes -20. An
// exact half turn comes out as 180.
float DeltaAngle(float from, float to) {
    const float delta = Repeat(to - from, 360.0f);
    return delta > 180.0f ? delta - 360.0f : delta;
}
// The result is not wrapped: halfway from 350 to 10 is 360.
float LerpAngle(float a, float b, float t) { return a + DeltaAngle(a, b) * Clamp01(t); }
// A critically damped spring, solved for one step. The caller must keep velocity between calls,
// one for each value it moves.
float SmoothDamp(float current, float target, float& velocity, float smoothTime, float deltaTime) {
    smoothTime = std::max(0.0001f, smoothTime);
    const float omega = 2.0f / smoothTime;
    const float x = omega * deltaTime;
    // Approximates exp(-x) and stays between 0 and 1 for any x from 0 up, so long frames cannot
    // make the motion blow up.
    const float fade = 1.0f / (1.0f + x + 0.48f * x * x + 0.235f * x * x * x);
    const float distance = current - target;
    const float change = (velocity + omega * distance) * deltaTime;
    velocity = (velocity - omega * change) * fade;
    const float result = target + (distance + change) * fade;
    if ((target - current > 0.0f) == (result > target)) {  // never beyond the target
        velocity = 0.0f;
        return target;
    }
    return result;
}
// Moves the target to within half a turn of current, so 350 heads for 370 rather than back to 10.
// The result may therefore leave 0 to 360.
float SmoothDampAngle(float current, float target, float& velocity, float smoothTime, float deltaTime) {
    return SmoothDamp(current, current + DeltaAngle(current, target), velocity, smoothTime, deltaTime);
}
// The axes are damped apart, so one may stop at its target while the others still move.
Vec3 SmoothDamp(Vec3 current, Vec3 target, Vec3& velocity, float smoothTime, float deltaTime) {
    return {SmoothDamp(current.x, target.x, velocity.x, smoothTime, deltaTime),
            SmoothDamp(current.y, target.y, velocity.y, smoothTime, deltaTime),
            SmoothDamp(current.z, target.z, velocity.z, smoothTime, deltaTime)};
}

float Noise(float x, float y) {
    const auto hash = [](int column, int row) {
        // Unsigned arithmetic lets negative cells and overflow wrap in a defined way. The final
        // shift leaves 0 to 255.
        auto mixed = static_cast<std::uint32_t>(column) * 0x9E3779B1u ^ static_cast<std::uint32_t>(row) * 0x85EBCA77u;
        mixed = (mixed ^ mixed >> 15) * 0x2C1B3C6Du;
        return (mixed ^ mixed >> 13) * 0x297A2D39u >> 24;
    };
    const float left = std::floor(x), bottom = std::floor(y);
    // Each cell corner gets one of 256 unit directions from its hash; the value is the offset from
    // that corner along that direction.
    const auto slope = [&](int column, int row) {
        const float angle =
            static_cast<float>(hash(FloorToInt(left) + column, FloorToInt(bottom) + row)) * (Pi / 128.0f);
        return (x - left - static_cast<float>(column)) * std::cos(angle) +
               (y - bottom - static_cast<float>(row)) * std::sin(angle);
    };
    // Its first and second derivatives are 0 at 0 and 1, so neighbouring cells join without a
    // visible crease.
    const auto ease = [](float t) { return t * t * t * (t * (t * 6.0f - 15.0f) + 10.0f); };
    const float u = ease(x - left), v = ease(y - bottom);
    const float mixed =
        LerpUnclamped(LerpUnclamped(slope(0, 0), slope(1, 0), u), LerpUnclamped(slope(0, 1), slope(1, 1), u), v);
    // Unit directions give at most about 0.7071 either way, which this scales to 0.5 around the
    // middle. At whole x and y the result is exactly 0.5.
    return Clamp01(0.5f + mixed * 0.7071f);
}

}  // namespace Engine
