/*
 * Computes trigonometry, powers and logarithms from series in double, rounding to float only at
 * the end, and builds vector, rotation, colour and box helpers on them. Each series is accurate
 * only near zero, so a reduction step first brings the argument there and its effect is undone
 * afterwards. The rotation code takes degrees and converts them to radians before it calls Sin and
 * Cos. Changing a series, its number of terms or its order of evaluation changes result bits,
 * which callers may depend on being equal everywhere.
 */
#include "engine/base/Math.h"

#include <limits>

namespace engine {

namespace {

constexpr double HalfPi = 1.57079632679489661923;
constexpr double Ln2 = 0.69314718055994530942;

// Series on a quarter turn; in double, so that the rounded float is right.
double SinSeries(double x) {
    double q = x * x;
    return x * (1 + q * (-1 / 6.0 + q * (1 / 120.0 + q * (-1 / 5040.0 + q * (1 / 362880.0 + q * (-1 / 39916800.0))))));
}
double CosSeries(double x) {
    double q = x * x;
    return 1 + q * (-0.5 + q * (1 / 24.0 +
                                q * (-1 / 720.0 + q * (1 / 40320.0 + q * (-1 / 3628800.0 + q * (1 / 479001600.0))))));
}
// The sine of x plus that many quarter turns; each quarter turn leads from sine to cosine to their
// negatives.
double SinQuarter(double x, int turn) {
    switch (turn & 3) {
    case 0: return SinSeries(x);
    case 1: return CosSeries(x);
    case 2: return -SinSeries(x);
    default: return -CosSeries(x);
    }
}
double SinOf(double x, int turn) {
    if (!std::isfinite(x)) return std::numeric_limits<double>::quiet_NaN();
    // The nearest quarter turn, which leaves at most an eighth of a turn for the series. For x = 3
    // it is 2, the rest is -0.1416, and -sin(-0.1416) gives 0.1411.
    double quarters = std::floor(x / HalfPi + 0.5);
    // fmod comes before the cast because the count for a large x doesn't fit an int. Adding 4
    // makes it positive.
    return SinQuarter(x - quarters * HalfPi, static_cast<int>(std::fmod(quarters, 4.0)) + 4 + turn);
}

double AtanOf(double x) {
    bool negative = x < 0;
    if (negative) x = -x;
    bool inverse = x > 1;
    // Uses atan(x) = pi/2 - atan(1/x), undone below. Infinity becomes 0 here and so ends as pi/2.
    if (inverse) x = 1 / x;
    // two halvings of the angle bring x below 0.2
    double scale = 1;
    for (int i = 0; i < 2; ++i) {
        // The tangent of half the angle: 1 becomes 0.4142, then 0.1989. scale ends at 4 to make up
        // for both halvings.
        x = x / (1 + std::sqrt(1 + x * x));
        scale *= 2;
    }
    double q = x * x, sum = 0;
    // Summed from the smallest term inwards, giving 1 - q/3 + q*q/5 and so on.
    for (int n = 21; n >= 1; n -= 2) sum = 1.0 / n - q * sum;
    double angle = scale * x * sum;
    if (inverse) angle = HalfPi - angle;
    return negative ? -angle : angle;
}

double ExpOf(double x) {
    // These two limits also keep k small enough for the cast to int.
    if (x > 710) return std::numeric_limits<double>::infinity();
    if (x < -745) return 0;
    // Splits e^x into 2^k * e^r with r at most half of Ln2 either way. For x = 1, k is 1, r is
    // 0.3069, and 2 * 1.3591 gives 2.7183.
    double k = std::floor(x / Ln2 + 0.5);
    double r = x - k * Ln2, sum = 1;
    for (int n = 13; n >= 1; --n) sum = 1 + r * sum / n;
    return std::ldexp(sum, static_cast<int>(k));
}

double LogOf(double x) {
    if (x < 0 || std::isnan(x)) return std::numeric_limits<double>::quiet_NaN();
    if (x == 0) return -std::numeric_limits<double>::infinity();
    if (std::isinf(x)) return x;
    int exponent = 0;
    double m = std::frexp(x, &exponent);
    // Moves m from [0.5, 1) to about [0.707, 1.414), centred on 1, so that t stays within 0.172 of
    // zero. For x = 8, 0.5 * 2^4 becomes 1 * 2^3 and the result is 3 * Ln2.
    if (m < 0.70710678118654752440) {
        m *= 2;
        --exponent;
    }
    // ln(m) is twice the inverse hyperbolic tangent of t, whose series has odd powers only.
    double t = (m - 1) / (m + 1), q = t * t, sum = 0;
    for (int n = 21; n >= 1; n -= 2) sum = 1.0 / n + q * sum;
    return exponent * Ln2 + 2 * t * sum;
}

}  // namespace

float Sin(float x) { return static_cast<float>(SinOf(x, 0)); }
float Cos(float x) { return static_cast<float>(SinOf(x, 1)); }
float Tan(float x) { return static_cast<float>(SinOf(x, 0) / SinOf(x, 1)); }
float Asin(float x) {
    double v = Clamp(static_cast<double>(x), -1.0, 1.0);
    // The ends are answered directly, since the root in the divisor is zero there.
    return static_cast<float>(v >= 1 ? HalfPi : v <= -1 ? -HalfPi : AtanOf(v / std::sqrt(1 - v * v)));
}
float Acos(float x) {
    double v = Clamp(static_cast<double>(x), -1.0, 1.0);
    if (v >= 1) return 0;
    if (v <= -1) return Pi;
    return static_cast<float>(HalfPi - AtanOf(v / std::sqrt(1 - v * v)));
}
float Atan(float x) { return static_cast<float>(AtanOf(x)); }
float Atan2(float y, float x) {
    if (x == 0 && y == 0) return 0;
    if (x == 0) return static_cast<float>(y > 0 ? HalfPi : -HalfPi);
    double angle = AtanOf(static_cast<double>(y) / x);
    // The quotient can't tell opposite directions apart, so the left half is turned by pi: y = 1,
    // x = -1 gives -45 degrees, then 135. A negative zero y counts as zero and gives +pi.
    if (x < 0) angle += y < 0 ? -2 * HalfPi : 2 * HalfPi;
    return static_cast<float>(angle);
}
float Exp(float x) { return static_cast<float>(ExpOf(x)); }
float Pow(float base, float exponent) {
    if (exponent == 0 || base == 1) return 1;
    if (base == 0) return exponent > 0 ? 0 : std::numeric_limits<float>::infinity();
    if (base > 0) return static_cast<float>(ExpOf(exponent * LogOf(base)));
    // A negative base has a real power only for a whole exponent. The sign then follows whether
    // that is odd: (-2)^3 is -8.
    if (exponent != std::floor(exponent)) return std::numeric_limits<float>::quiet_NaN();
    double value = ExpOf(exponent * LogOf(-static_cast<double>(base)));
    return static_cast<float>(std::fmod(exponent, 2.0f) == 0 ? value : -value);
}

float RoundEven(float value, int decimals) {
    static constexpr float powers[] = {1, 10, 100, 1000, 10000, 100000, 1000000};
    float power = powers[Clamp(decimals, 0, 6)];
    float scaled = value * power;
    float down = std::floor(scaled), rest = scaled - down;
    // A tie goes to the even neighbour: 2.5 gives 2, 3.5 gives 4, and 0.125 at two decimals goes
    // by 12.5 to 0.12.
    float whole = rest < 0.5f ? down : rest > 0.5f ? down + 1 : std::fmod(down, 2.0f) == 0 ? down : down + 1;
    return whole / power;
}

int ToInt(double value) {
    // Written as a negated range so that NaN fails it too. The bounds lie a whole step outside
    // int, because -2147483648.5 still cuts to a valid value.
    if (!(value > -2147483649.0 && value < 2147483648.0)) return std::numeric_limits<int>::min();
    return static_cast<int>(value);
}

Vec2 Vec2::Normalized() const {
    float length = Length();
    return length > 1e-5f ? *this / length : Vec2{};
}
Vec3 Vec3::Normalized() const {
    float length = Length();
    return length > 1e-5f ? *this / length : Vec3{};
}
// A zero vector stays zero when normalised, so its angle to anything is 90.
float Angle(Vec3 a, Vec3 b) { return Acos(Dot(a.Normalized(), b.Normalized())) * RadToDeg; }
Vec3 MoveTowards(Vec3 from, Vec3 to, float most) {
    Vec3 way = to - from;
    float length = way.Length();
    // Lands exactly on the target instead of passing it. A negative most moves away from it, and
    // the test for zero length then prevents a division by zero.
    return length <= most || length == 0 ? to : from + way * (most / length);
}

Quat Quat::Normalized() const {
    float length = Sqrt(x * x + y * y + z * z + w * w);
    // Too short to have a direction: becomes the rotation that turns nothing.
    return length > 1e-8f ? Quat{x / length, y / length, z / length, w / length} : Quat{};
}
// The product turns by the right-hand rotation first, then by this one.
Quat Quat::operator*(Quat o) const {
    return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
            w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
}
// A shorter form of q * v * inverse(q), right only for a normalised rotation.
Vec3 Quat::operator*(Vec3 v) const {
    Vec3 u{x, y, z};
    Vec3 t = Cross(u, v) * 2;
    return v + t * w + Cross(u, t);
}
Quat Quat::Around(Vec3 axis, float degrees) {
    Vec3 a = axis.Normalized();
    float half = degrees * DegToRad / 2, s = Sin(half);
    return Quat{a.x * s, a.y * s, a.z * s, Cos(half)}.Normalized();
}
Quat Quat::Euler(Vec3 d) {
    return (Around(Axis::Up, d.y) * Around(Axis::Right, d.x) * Around(Axis::Forward, d.z)).Normalized();
}
Vec3 Quat::ToEuler() const {
    Vec3 forward = *this * Axis::Forward, right = *this * Axis::Right, up = *this * Axis::Up;
    float pitch = Asin(-forward.y) * RadToDeg, yaw, roll;
    // Here forward has almost no horizontal part to read a yaw from, so it is read from the right
    // axis.
    if (Abs(forward.y) > 0.99999f) {  // straight up or down: all turning about the vertical counts as yaw
        yaw = Atan2(-right.z, right.x) * RadToDeg;
        roll = 0;
    } else {
        yaw = Atan2(forward.x, forward.z) * RadToDeg;
        roll = Atan2(right.y, up.y) * RadToDeg;
    }
    // A tiny negative angle plus 360 rounds to 360 itself in float; it becomes 0, so that results
    // stay below 360.
    auto wrap = [](float a) { return a < 0 ? (a + 360.0f >= 360.0f ? 0.0f : a + 360.0f) : a; };
    return {wrap(pitch), wrap(yaw), wrap(roll)};
}
Quat Quat::Look(Vec3 forward, Vec3 up) {
    Vec3 f = forward.Normalized();
    if (f == Vec3{}) return {};
    Vec3 r = Cross(up, f).Normalized();
    // up runs along forward or is zero, so another axis that isn't parallel to f takes its place.
    if (r == Vec3{}) r = Cross(Abs(f.y) > 0.9f ? Axis::Forward : Axis::Up, f).Normalized();
    Vec3 u = Cross(f, r);
    float trace = r.x + u.y + f.z;
    Quat q;
    // r, u and f are the columns of the rotation matrix. Each branch computes the component that
    // is sure to be large from the diagonal and divides by s, four times that component, which
    // keeps the divisor away from zero.
    if (trace > 0) {
        float s = Sqrt(trace + 1) * 2;
        q = {(u.z - f.y) / s, (f.x - r.z) / s, (r.y - u.x) / s, s / 4};
    } else if (r.x > u.y && r.x > f.z) {
        float s = Sqrt(1 + r.x - u.y - f.z) * 2;
        q = {s / 4, (u.x + r.y) / s, (f.x + r.z) / s, (u.z - f.y) / s};
    } else if (u.y > f.z) {
        float s = Sqrt(1 + u.y - r.x - f.z) * 2;
        q = {(u.x + r.y) / s, s / 4, (f.y + u.z) / s, (f.x - r.z) / s};
    } else {
        float s = Sqrt(1 + f.z - r.x - u.y) * 2;
        q = {(f.x + r.z) / s, (f.y + u.z) / s, s / 4, (r.y - u.x) / s};
    }
    return q.Normalized();
}
Quat Quat::Between(Vec3 from, Vec3 to) {
    Vec3 a = from.Normalized(), b = to.Normalized();
    float d = Dot(a, b);
    if (d > 0.999999f) return {};
    // For opposite directions the cross product vanishes, so a half turn about some perpendicular
    // axis is taken.
    if (d < -0.999999f) {
        Vec3 axis = Cross(a, Abs(a.y) < 0.9f ? Axis::Up : Axis::Right);
        return Around(axis, 180);
    }
    Vec3 c = Cross(a, b);
    // Adding 1 to the cosine halves the angle without trigonometry: at 90 degrees the axis part
    // and w are both 1, and 0.7071 once normalised. A zero vector gives no turn.
    return Quat{c.x, c.y, c.z, 1 + d}.Normalized();
}
Quat Slerp(Quat from, Quat to, float part) {
    float d = from.x * to.x + from.y * to.y + from.z * to.z + from.w * to.w;
    // A quaternion and its negative are the same rotation; flipping one makes the blend take the
    // shorter way.
    if (d < 0) {
        to = {-to.x, -to.y, -to.z, -to.w};
        d = -d;
    }
    float a = 1 - part, b = part;
    // Nearer than this, the sine in the divisor approaches zero, so the plain weights serve and
    // the final normalising corrects the length.
    if (d < 0.9995f) {
        float angle = Acos(d), s = Sin(angle);
        a = Sin(angle * (1 - part)) / s;
        b = Sin(angle * part) / s;
    }
    return Quat{from.x * a + to.x * b, from.y * a + to.y * b, from.z * a + to.z * b, from.w * a + to.w * b}
        .Normalized();
}

Color Color::Hex(uint32_t rgb, float alpha) {
    // 0xf9b934 gives red 0xf9, or 249 / 255 = 0.976. Bits above the lowest 24 are ignored.
    auto part = [rgb](int shift) { return static_cast<float>((rgb >> shift) & 255) / 255.0f; };
    return {part(16), part(8), part(0), alpha};
}
Color Mix(Color f, Color t, float p) {
    return {Mix(f.r, t.r, p), Mix(f.g, t.g, p), Mix(f.b, t.b, p), Mix(f.a, t.a, p)};
}

bool Bounds::Contains(Vec3 p) const {
    Vec3 d = p - center;
    // Points on the surface count as inside.
    return Abs(d.x) <= extents.x && Abs(d.y) <= extents.y && Abs(d.z) <= extents.z;
}
void Bounds::Include(Vec3 p) {
    // Grows the box from its corners: one from 0 to 0 that takes in x = 4 gets centre 2 and extent
    // 2. A default box already holds the origin, so start from a first point to leave that out.
    Vec3 low = Min(), high = Max();
    low = {std::fmin(low.x, p.x), std::fmin(low.y, p.y), std::fmin(low.z, p.z)};
    high = {std::fmax(high.x, p.x), std::fmax(high.y, p.y), std::fmax(high.z, p.z)};
    center = (low + high) / 2;
    extents = (high - low) / 2;
}

}  // namespace engine
