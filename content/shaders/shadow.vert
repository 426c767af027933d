#include "instance.glsl"

void main()
{
    gl_Position = uView * vec4(placed(aPosition), 1.0);
}
