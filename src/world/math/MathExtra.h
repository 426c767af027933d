#pragma once

#include "engine/data/Geometry.h"

#include <array>
#include <span>
#include <vector>

namespace Quendel
{
class Camera;
}

/// Geometry on the ground, curves, angles in degrees, and a few small formulas.
namespace Quendel::MathExtra
{
/// Where the ray, which must not be level, reaches the height of the plane.
vec3 GetPointInPlane(const Ray& ray, const Plane& plane);
vec3 GetPointInPlane(const Camera& camera, vec2 screenPoint, const Plane& plane);

/// From the camera's right; below zero for a direction that points down.
float Angle2D(const Camera& camera, vec3 direction);
float Angle2D(const Camera& camera, vec3 from, vec3 to);
/// The point at the second camera's own depth that it shows where the first one shows the position.
vec3 CameraPos2Camera(const Camera& from, const Camera& to, vec3 position);

/// Rises by `height` at t = 0.5.
vec3 Parabola(vec3 start, vec3 end, float height, float t);
vec3 SemiParabola(vec3 start, vec3 end, float height, float t);
/// The angle at which to throw; 0 if the end is out of reach.
float BallisticPath(vec3 start, vec3 end, float speed, float gravity = -9.81f);

float GetTimeLeftPercentage(double startDate, double endDate, double currentDate);
float GetTimeLapsedPercentage(double startDate, double endDate, double currentDate);

/// The point between a and b that is nearest.
vec3 PuntoCercanoEnLinea(vec3 a, vec3 b, vec3 point);
/// The new angle, with a full turn more or less if that brings it nearer to the present one.
float AnguloMasCercano(float actual, float nuevo);

int getSortingOrder(float positionY);
int getSortingOrderBase(vec3 position, float heightSprite);

/// The points that the player stands to win and to lose: 20 together.
std::array<int, 2> EloCalculator(int localPlayerElo, int opponentElo);

/// Of a polygon that runs clockwise; otherwise 0, 0.
vec2 GetCentroid(std::span<const vec2> points);
bool PolyContainsPoint(std::span<const vec2> points, vec2 point);
/// None if the lines are parallel or pass each other.
std::optional<vec3> LineToLineIntersection(vec3 pointA, vec3 directionA, vec3 pointB, vec3 directionB);

/// For 0 to 4: 2, 2, 1, 3, 0, 4.
std::vector<int> NumbersFromCenterToEdge(int start, int end);
} // namespace Quendel::MathExtra
