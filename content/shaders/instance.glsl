// For every vertex shader of the world: how a corner of an instance comes to its place.
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec4 aNormal;
layout(location = 2) in vec4 aColor;   // alpha: how much light reaches the corner
layout(location = 3) in vec4 aPart;    // tint, joint, light
layout(location = 4) in vec4 iPlace;   // x, y, z, turn
layout(location = 5) in vec4 iMotion;  // phase, pose, size, random number
layout(location = 6) in vec4 iTint1;   // alpha: light from the lamps nearby
layout(location = 7) in vec4 iTint2;
layout(location = 8) in vec4 iTint3;
layout(location = 9) in vec4 iTint4;
layout(location = 10) in vec4 iWash;

const int LeftLeg = 1, RightArm = 4, Body = 5, Cloth = 6, Leaves = 7, FacesCamera = 8, AlongSun = 9;
const int Head = 10, Floating = 11, Thin = 12;

uniform mat4 uView;
uniform vec3 uForward;

vec3 turned(vec3 p)
{
    float s = sin(iPlace.w), c = cos(iPlace.w);
    return vec3(p.x * c + p.z * s, p.y, p.z * c - p.x * s);
}

vec3 placed(vec3 p)
{
    return turned(p * iMotion.z) + iPlace.xyz;
}

/// On the screen, and hidden only by what lies more than so many metres before it.
vec4 projected(vec3 world, float before)
{
    vec4 screen = uView * vec4(world, 1.0), nearer = uView * vec4(world - uForward * before, 1.0);
    screen.z = nearer.z / nearer.w * screen.w;
    return screen;
}
