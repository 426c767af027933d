#include "instance.glsl"
#include "figure.glsl"

// Light is worked out for each corner; a pixel only asks the shadow map.
uniform mat4 uSunView;
uniform vec3 uEye, uToSun, uSun, uSky, uGround, uHaze;
uniform vec2 uHazeRange; // where it begins, and over how many metres it grows
uniform float uTime, uLamps;

out vec3 vShade, vLit, vSunPosition;
#ifdef CLIPPED
uniform mat4 uPlanes;
out vec4 vBeforePlanes;
#endif

vec3 tint(int slot)
{
    return slot == 0 ? vec3(1.0) : slot == 1 ? iTint1.rgb : slot == 2 ? iTint2.rgb : slot == 3 ? iTint3.rgb : iTint4.rgb;
}

float cloud(vec2 at)
{
    float waves = sin(at.x * 0.071 + uTime * 0.2) * sin(at.y * 0.083 - 1.0) + 0.5 * sin((at.x + at.y) * 0.05 + 2.0);
    return smoothstep(0.45, 0.95, waves);
}

/// What shines by itself in the evening. Windows are lit by chance.
void addLight(float light, vec3 own, float reach)
{
    bool lamp = light == 1.0, lit = light == 2.0;
    if (light == 0.0 || (!lamp && !lit && fract(light / 255.0 + iMotion.w * 7.0) > 0.72))
        return;
    vec3 warm = mix(vec3(1.0, 0.42, 0.08), vec3(1.0, 0.66, 0.24), reach - 0.2) * (lamp ? 1.25 : 1.0);
    vec3 shown = lit ? own * reach * vec3(1.0, 0.9, 0.75) : warm;
    vShade = mix(vShade, shown, uLamps);
    vLit = mix(vLit, shown, uLamps);
}

void main()
{
    vec3 p = aPosition, n = aNormal.xyz;
    int joint = int(aPart.y);
#ifdef MOVING
    if ((joint >= LeftLeg && joint <= Body) || joint == Head)
        movePerson(joint, p, n);
    if (joint == Floating)
        floatAbove(p, n);
#endif
    if (joint == Cloth)
        p.z += sin(p.x * 3.0 + uTime * 4.0) * 0.12;
    n = turned(n);
    vec3 world = placed(p);
    if (joint == Leaves)
        world.xz += vec2(sin(uTime + iPlace.x), cos(uTime * 0.8 + iPlace.z)) * 0.02 * p.y;

    vec3 base = aColor.rgb * tint(int(aPart.x)) * (0.97 + 0.06 * iMotion.w);
    base = mix(base, iWash.rgb, iWash.a);
    base *= base; // colours are squared on the way in, rooted on the way out
    float reach = aColor.a * 1.25;
    vec3 around = (mix(uGround, uSky, n.y * 0.5 + 0.5) + uLamps * iTint1.a * vec3(0.85, 0.48, 0.2)) * reach;
    vec3 direct = uSun * max(dot(n, uToSun), 0.0) * min(reach, 1.1) * (1.0 - 0.45 * cloud(world.xz));
    vShade = base * around;
    vLit = base * (around + direct);

    addLight(aPart.z, base * (0.6 + 0.45 * dot(n, vec3(-0.5, 0.75, 0.4))), reach);

    gl_Position = uView * vec4(world, 1.0);
    float haze = clamp((dot(world - uEye, uForward) - uHazeRange.x) / uHazeRange.y, 0.0, 1.0);
    haze *= haze * 0.55;
    vec2 screen = gl_Position.xy / gl_Position.w;
    float edge = 1.0 - 0.16 * smoothstep(0.5, 1.9, dot(screen, screen)); // the picture's corners are dimmer
    vShade = sqrt(mix(vShade, uHaze, haze) * edge);
    vLit = sqrt(mix(vLit, uHaze, haze) * edge);
    vSunPosition = (uSunView * vec4(world + n * 0.06, 1.0)).xyz * 0.5 + 0.5;
#ifdef CLIPPED
    vBeforePlanes = vec4(world, 1.0) * uPlanes;
#endif
}
