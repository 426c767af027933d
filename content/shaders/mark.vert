#include "instance.glsl"

// Soft marks: dark ones multiply what lies below, bright ones add to it.
uniform vec3 uRight, uUp, uToSun;
uniform float uStrength, uNothing; // what a mark without effect looks like

out vec3 vColor;

void main()
{
    int joint = int(aPart.y);
    vec3 p = aPosition * iMotion.z;
    vec3 world = placed(aPosition);
    if (joint == FacesCamera)
    {
        vec3 spun = turned(vec3(p.x, 0.0, p.y));
        world = iPlace.xyz + uRight * spun.x + uUp * spun.z;
    }
    if (joint == AlongSun)
    {
        vec2 away = -normalize(uToSun.xz);
        world = iPlace.xyz + vec3(away.x * p.x - away.y * p.z, p.y, away.y * p.x + away.x * p.z);
    }
    vColor = mix(vec3(uNothing), aColor.rgb * iTint1.rgb, uStrength);
    if (aPart.z > iMotion.x * 255.0) // a piece of a badge's ring that is not reached yet
        world = iPlace.xyz;
    gl_Position = projected(world, joint == FacesCamera ? 2.0 * iMotion.z : 0.0); // a lamp must not cut into its halo
}
