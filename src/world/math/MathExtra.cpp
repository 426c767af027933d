/*
 * Computes each result from its arguments alone and keeps nothing between calls. Overloads that
 * take a camera or two points reduce to the plain ones, both time shares go through one clamped
 * division, and the two polygon functions walk the edges by pairing each point with the one before
 * it.
 */
#include "world/math/MathExtra.h"

#include "engine/data/Log.h"
#include "engine/look/Camera.h"

#include <algorithm>
#include <cmath>

namespace Quendel::MathExtra
{
namespace
{
float Share(double part, double whole)
{
    // A span of no length would divide by zero, so it counts as wholly passed or not begun: with
    // start and end at 100, the time 120 gives 1 lapsed and 0 left.
    return whole == 0 ? (part > 0 ? 1.f : 0.f) : std::clamp(static_cast<float>(part / whole), 0.f, 1.f);
}

vec2 Before(std::span<const vec2> points, size_t index)
{
    // The first point's predecessor is the last one, which closes the polygon.
    return points[(index == 0 ? points.size() : index) - 1];
}
} // namespace

vec3 GetPointInPlane(const Ray& ray, const Plane& plane)
{
    // Only the height of the plane's point counts. From height 10 with a direction of -0.5 in y,
    // height 0 is reached at 20.
    return ray.At((plane.point.y - ray.origin.y) / ray.direction.y);
}

vec3 GetPointInPlane(const Camera& camera, vec2 screenPoint, const Plane& plane)
{
    return GetPointInPlane(camera.ScreenPointToRay(screenPoint), plane);
}

float Angle2D(const Camera& camera, vec3 direction)
{
    const vec3 right = camera.Right();
    // The arc tangent of sine and cosine parts gives 0 to 180 degrees for a direction of any
    // length; the sign is added below.
    const float angle = glm::degrees(std::atan2(glm::length(glm::cross(right, direction)), glm::dot(right, direction)));
    return direction.y < 0 ? -angle : angle;
}

float Angle2D(const Camera& camera, vec3 from, vec3 to)
{
    return Angle2D(camera, to - from);
}

vec3 CameraPos2Camera(const Camera& from, const Camera& to, vec3 position)
{
    const Ray ray = to.ScreenPointToRay(vec2(from.WorldToScreenPoint(position)));
    return ray.At(-to.WorldToScreenPoint(ray.origin).z / glm::dot(ray.direction, to.Forward()));
}

vec3 Parabola(vec3 start, vec3 end, float height, float t)
{
    // The curve's factor t - t * t is 0.25 at the middle, so 4 * 3 gives a rise of 3.
    return SemiParabola(start, end, 4 * height, t);
}

vec3 SemiParabola(vec3 start, vec3 end, float height, float t)
{
    return start + (end - start) * t + vec3(0, height * t - height * t * t, 0);
}

float BallisticPath(vec3 start, vec3 end, float speed, float gravity)
{
    const vec3 way = end - start;
    const float far = std::hypot(way.x, way.z);
    const float squared = speed * speed;
    const float discriminant = squared * squared - gravity * (2 * way.y * squared + gravity * far * far);
    if (discriminant < 0)
    {
        LogInfo("No Solution");
        return 0;
    }
    return glm::degrees(std::atan((squared + std::sqrt(discriminant)) / (far * gravity)));
}

float GetTimeLeftPercentage(double startDate, double endDate, double currentDate)
{
    return Share(endDate - currentDate, endDate - startDate);
}

float GetTimeLapsedPercentage(double startDate, double endDate, double currentDate)
{
    return Share(currentDate - startDate, endDate - startDate);
}

vec3 PuntoCercanoEnLinea(vec3 a, vec3 b, vec3 point)
{
    const float along = glm::dot(b - a, point - a);
    const float whole = glm::dot(b - a, b - a);
    // Comparing before dividing also covers a == b: both products are 0, and a is returned without
    // a division. For a line from 0 to 4 and a point at 1, 4 / 16 of the way gives 1.
    return along <= 0 ? a : along >= whole ? b : a + (b - a) * (along / whole);
}

float AnguloMasCercano(float actual, float nuevo)
{
    for (const float turned : {nuevo - 360, nuevo + 360})
        if (std::abs(turned - actual) < std::abs(nuevo - actual))
            return turned;
    return nuevo;
}

int getSortingOrder(float positionY)
{
    // What stands higher gets a lower order, in steps of a hundredth: 1.234 is cut to 123 and
    // gives 9877.
    return 10000 - static_cast<int>(positionY * 100);
}

int getSortingOrderBase(vec3 position, float heightSprite)
{
    return getSortingOrder(position.y - heightSprite);
}

std::array<int, 2> EloCalculator(int localPlayerElo, int opponentElo)
{
    constexpr int eloEnJuego = 20;
    const double expected = 1 / (1 + std::pow(10., (opponentElo - localPlayerElo) / 400.));
    std::array points{static_cast<int>((1 - expected) * eloEnJuego), static_cast<int>(expected * eloEnJuego)};
    // Cutting both shares to whole numbers can lose a point. At 1200 against 1000 they are 4.8 and
    // 15.2, cut to 4 and 15; the missing one goes to the win, making 5 and 15.
    if (points[0] + points[1] < eloEnJuego)
        ++points[opponentElo < localPlayerElo ? 0 : 1];
    return points;
}

vec2 GetCentroid(std::span<const vec2> points)
{
    float doubleArea = 0;
    vec2 sum(0);
    for (size_t i = 0; i < points.size(); ++i)
    {
        const vec2 before = Before(points, i);
        const float weight = points[i].x * before.y - before.x * points[i].y;
        doubleArea += weight;
        sum += (points[i] + before) * weight;
    }
    // Clockwise edges add up to a positive area. The limit also catches the opposite direction and
    // points without an area, which would divide by zero.
    return doubleArea < 1e-7f ? vec2(0) : sum / (3 * doubleArea);
}

bool PolyContainsPoint(std::span<const vec2> points, vec2 point)
{
    bool inside = false;
    for (size_t i = 0; i < points.size(); ++i)
    {
        const vec2 a = points[i], b = Before(points, i);
        // Counts the edges crossed to the right of the point; an odd number means inside. As just
        // one end may be at or below the point, a shared corner isn't counted twice and b.y - a.y
        // is never 0.
        if ((a.y <= point.y) != (b.y <= point.y) && point.x < a.x + (point.y - a.y) * (b.x - a.x) / (b.y - a.y))
            inside = !inside;
    }
    return inside;
}

std::optional<vec3> LineToLineIntersection(vec3 pointA, vec3 directionA, vec3 pointB, vec3 directionB)
{
    const vec3 between = pointB - pointA;
    const vec3 across = glm::cross(directionA, directionB);
    const float squared = glm::dot(across, across);
    // The first product differs from 0 when the lines pass each other, the second is near 0 when
    // they are parallel.
    if (std::abs(glm::dot(between, across)) >= 0.0001f || squared <= 0.0001f)
        return std::nullopt;
    return pointA + directionA * (glm::dot(glm::cross(between, directionB), across) / squared);
}

std::vector<int> NumbersFromCenterToEdge(int start, int end)
{
    std::vector<int> numbers;
    // Both sides begin at the centre, which therefore comes twice.
    for (int left = (start + end) / 2, right = left; left >= start; --left)
    {
        numbers.push_back(left);
        if (right <= end)
            numbers.push_back(right++);
    }
    return numbers;
}
} // namespace Quendel::MathExtra
