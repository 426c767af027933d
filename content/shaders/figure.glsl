// How a person's limbs move. The poses are those of FigurePose.
const int Stand = 0, Walk = 1, Carry = 2, Sit = 3, SitOnGround = 4, Write = 5, Read = 6, Doze = 7, Eat = 8, Talk = 9,
          Teach = 10, Work = 11, Cook = 12, Serve = 13, Sweep = 14, Repair = 15, Jump = 16, Fume = 17;
const float Hips = 0.56, Shoulders = 1.06, Neck = 1.18, ShoulderOut = 0.31;

/// Forwards, around an axle at that height.
vec3 swung(vec3 p, float height, float angle)
{
    float s = sin(angle), c = cos(angle);
    p.y -= height;
    return vec3(p.x, p.y * c - p.z * s + height, p.y * s + p.z * c);
}

/// To the person's left, around an upright axle so far to the left.
vec3 twisted(vec3 p, float x, float angle)
{
    float s = sin(angle), c = cos(angle);
    p.x -= x;
    return vec3(p.x * c + p.z * s + x, p.y, p.z * c - p.x * s);
}

/// Angles, as seen from one side of the body.
struct Posture
{
    float leg, arm; // negative: raised forwards
    float inwards;  // of the raised arm
    float lean, twist; // of all above the hips
    float nod, shake;  // of the head
    float rise; // metres
};

Posture postureOf(int pose, float side)
{
    float t = iMotion.x, beat = sin(t), slow = sin(t * 0.4), drift = sin(t * 0.11), bounce = abs(cos(t));
    float right = step(side, 0.0);
    float asks = smoothstep(0.985, 0.995, sin(t * 0.017)); // now and then a hand goes up in class
    float bite = max(slow, 0.0), stamp = max(beat * side, 0.0);
    const float Seated = -1.45, Chair = -0.12;
    //                                     leg, arm, inwards, lean, twist, nod, shake, rise
    return pose == Walk        ? Posture(0.65 * beat * side, -0.55 * beat * side, 0.0, 0.04, 0.06 * beat, -0.08, 0.0, 0.07 * bounce)
         : pose == Carry       ? Posture(0.5 * beat * side, -1.2, 0.0, 0.0, 0.0, 0.0, 0.0, 0.04 * bounce)
         : pose == Sit         ? Posture(Seated, -0.75, 0.2, 0.0, 0.0, -0.12, 0.0, Chair)
         : pose == SitOnGround ? Posture(-1.5, 0.45, 0.0, -0.12, 0.0, -0.1, 0.4 * drift, -0.44)
         : pose == Write       ? Posture(Seated, -1.05 - right * 1.8 * asks, 0.35 + right * (0.16 * beat - 1.2 * asks), 0.12 - 0.15 * asks, 0.0, 0.1 + 0.12 * drift - 0.3 * asks, 0.0, Chair)
         : pose == Read        ? Posture(Seated, -1.2, 0.15, 0.0, 0.0, 0.05, 0.14 * sin(t * 0.25), Chair)
         : pose == Doze        ? Posture(Seated, -1.9, 0.5, 0.62 + 0.03 * slow, 0.0, 0.45, 0.7, Chair)
         : pose == Eat         ? Posture(Seated, -1.0 - right * 0.75 * bite, 0.15 + right * 0.45 * bite, 0.08, 0.0, 0.1 - 0.2 * bite, 0.0, Chair)
         : pose == Talk        ? Posture(0.0, -0.2 - right * (1.0 + 0.4 * slow), -0.3 * drift, 0.03 * slow, 0.1 * drift, -0.1 + 0.06 * beat, 0.0, 0.0)
         : pose == Teach       ? Posture(0.0, -0.5 - right * (1.5 + 0.3 * slow), right * (-0.9 + 0.5 * drift), 0.0, 0.3 * drift, -0.15, -0.3 * drift, 0.0)
         : pose == Work        ? Posture(0.15 * side, -0.6 - right * (0.4 + 0.55 * beat), 0.0, 0.16 + 0.05 * beat, 0.0, 0.0, 0.0, 0.0)
         : pose == Cook        ? Posture(0.0, -0.7 - right * (0.6 + 0.25 * bite * beat), 0.2 + 0.15 * beat, 0.05, 0.12 * drift, 0.0, 0.0, 0.0)
         : pose == Serve       ? Posture(0.0, -1.25 - right * 0.25 * slow, 0.2 + right * 0.4 * cos(t * 0.4), 0.06, 0.15 * slow, -0.1, 0.0, 0.0)
         : pose == Sweep       ? Posture(0.18 * side, -0.85 - right * 0.35, 0.75, 0.18, 0.5 * beat, -0.1, -0.25 * beat, 0.0)
         : pose == Repair      ? Posture(-0.75 * side, -0.9 - right * (0.55 + 0.3 * beat), 0.2 + right * 0.3 * beat, 0.2, 0.08 * beat, -0.15, 0.0, -0.14)
         : pose == Jump        ? Posture(0.2 * slow * side, -1.5 - 1.3 * slow, -0.7, 0.0, 0.0, -0.15, 0.0, 0.3 * bite)
         : pose == Fume        ? Posture(-0.6 * stamp, -2.2 + 0.4 * beat * side, -0.8, 0.06, 0.0, 0.05, 0.45 * sin(t * 1.3), 0.03 * bounce)
                               : Posture(0.0, 0.05 * sin(t * 0.15) * side, 0.0, 0.0, 0.0, -0.1, 0.3 * sin(t * 0.06), 0.0);
}

void movePerson(int joint, inout vec3 p, inout vec3 n)
{
    float side = (joint & 1) == 1 ? 1.0 : -1.0;
    Posture posture = postureOf(int(iMotion.y), side);
    bool leg = joint < 3, head = joint == Head, arm = !leg && joint < Body;
    float swing = leg ? posture.leg : arm ? posture.arm : head ? posture.nod : 0.0;
    float turn = arm ? -side * posture.inwards : head ? posture.shake : 0.0;
    float lean = leg ? 0.0 : posture.lean, twist = leg ? 0.0 : posture.twist;
    p = twisted(swung(p, leg ? Hips : head ? Neck : Shoulders, swing), arm ? side * ShoulderOut : 0.0, turn);
    p = twisted(swung(p, Hips, lean), 0.0, twist);
    n = twisted(swung(n, 0.0, swing + lean), 0.0, turn + twist);
    p.y += posture.rise;
}

/// It faces the camera whichever way the person looks.
void floatAbove(inout vec3 p, inout vec3 n)
{
    float toCamera = atan(-uForward.x, -uForward.z) - iPlace.w;
    p.y += 0.05 * sin(iMotion.x * 0.4 + p.x * 3.0);
    p = twisted(p, 0.0, toCamera);
    n = twisted(n, 0.0, toCamera);
}
