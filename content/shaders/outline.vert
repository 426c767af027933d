#include "instance.glsl"

uniform vec2 uShift; // on the screen; the phase says in which direction

out vec3 vColor;

void main()
{
    gl_Position = projected(placed(aPosition), 3.75);
    gl_Position.xy += vec2(cos(iMotion.x), sin(iMotion.x)) * uShift * gl_Position.w;
    vColor = iTint1.rgb;
}
