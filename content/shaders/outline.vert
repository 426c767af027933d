#include "instance.glsl"

uniform vec2 uShift; // on the screen; the phase says in which direction

out vec3 vColor;

void main()
{
    gl_Position = projected(placed(aPosition), 3.75);
    gl_Position.xy += vec2(cos(iMotion.x), sin(iMotion.x)) * uShift * gl_Position.w;
    int joint = int(aPart.y);
    if (uShift != vec2(0.0) && (joint == Thin || joint == Cloth))
        gl_Position = vec4(2.0, 2.0, 2.0, 1.0); // out of the picture
    vColor = iTint1.rgb;
}
