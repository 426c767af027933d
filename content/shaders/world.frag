precision mediump float;
precision highp sampler2DShadow;

in vec3 vShade, vLit;
in highp vec3 vSunPosition;
#ifdef CLIPPED
in highp vec4 vBeforePlanes;
#endif
uniform sampler2DShadow uShadow;
out vec4 color;

const highp float Step = 0.75 / 2048.0;

float lookUp(highp float x, highp float y)
{
    return texture(uShadow, vSunPosition + vec3(x, y, 0.0) * Step);
}

void main()
{
#ifdef CLIPPED
    if (any(lessThan(vBeforePlanes, vec4(0.0))))
        discard;
#endif
#ifdef SOFT_SHADOWS
    float lit = 0.25 * (lookUp(-1.0, -0.4) + lookUp(0.4, -1.0) + lookUp(1.0, 0.4) + lookUp(-0.4, 1.0));
#else
    float lit = lookUp(0.0, 0.0);
#endif
    color = vec4(mix(vShade, vLit, lit), 1.0);
}
