// How a person's limbs move. The poses are those of FigurePose.
const int Stand = 0, Walk = 1, Sit = 2, SitOnGround = 3, Doze = 4, Eat = 5, Talk = 6, Work = 7, Jump = 8, Carry = 9;
const float Hips = 0.56, Shoulders = 1.06;

/// Forwards, around an axle at that height.
vec3 swung(vec3 p, float height, float angle)
{
    float s = sin(angle), c = cos(angle);
    p.y -= height;
    return vec3(p.x, p.y * c - p.z * s + height, p.y * s + p.z * c);
}

struct Posture
{
    float leg, arm; // angles of the limb on this side
    float lean;
    float rise;
};

Posture postureOf(int pose, float side)
{
    float beat = sin(iMotion.x), slow = sin(iMotion.x * 0.4), bounce = abs(cos(iMotion.x));
    float right = step(side, 0.0);
    return pose == Walk        ? Posture(0.65 * beat * side, -0.55 * beat * side, 0.04, 0.07 * bounce)
         : pose == Carry       ? Posture(0.5 * beat * side, -1.35, 0.0, 0.04 * bounce)
         : pose == Sit         ? Posture(-1.45, -0.75, 0.0, -0.12)
         : pose == SitOnGround ? Posture(-1.5, 0.45, -0.12, -0.44)
         : pose == Doze        ? Posture(-1.45, -1.9, 0.6, -0.12)
         : pose == Eat         ? Posture(-1.45, -1.1 - right * (0.3 + 0.3 * slow), 0.1, -0.12)
         : pose == Talk        ? Posture(0.0, -0.2 - right * (1.2 + 0.5 * slow), 0.03 * slow, 0.0)
         : pose == Work        ? Posture(0.15 * side, -0.6 - right * (0.4 + 0.55 * beat), 0.16 + 0.05 * beat, 0.0)
         : pose == Jump        ? Posture(0.2 * slow * side, -1.5 - 1.3 * slow, 0.0, 0.3 * max(slow, 0.0))
                               : Posture(0.0, 0.05 * sin(iMotion.x * 0.15) * side, 0.0, 0.0);
}

void movePerson(int joint, inout vec3 p, inout vec3 n)
{
    int pose = int(iMotion.y);
    Posture posture = postureOf(pose, (joint & 1) == 1 ? 1.0 : -1.0);
    bool leg = joint < 3;
    float limb = joint >= Body ? 0.0 : leg ? posture.leg : posture.arm;
    float lean = leg ? 0.0 : posture.lean;
    p = swung(swung(p, leg ? Hips : Shoulders, limb), Hips, lean);
    n = swung(n, 0.0, limb + lean);
    p.y += posture.rise;
    if (joint == Tray && pose != Carry)
        p = vec3(0.0);
}
