precision highp float;

uniform highp sampler2D uAtlas;

in vec2 vAt;
in vec2 vOnScreen;
in vec2 vTile;
in vec4 vFill;
flat in vec4 vSource;
flat in vec4 vMask;
flat in vec4 vShape;
flat in vec4 vCut;
flat in vec4 vEnds;
flat in vec4 vStyle; // half its size, grey, tiled
flat in vec4 vBorder;
flat in vec4 vShadow;

out vec4 color;

/// Pixels to the edge, less than 0 inside.
float roundedBox(vec2 p, vec2 halfSize, float radius)
{
    vec2 corner = abs(p) - halfSize + radius;
    return length(max(corner, 0.0)) + min(max(corner.x, corner.y), 0.0) - radius;
}

float covered(float distance) { return clamp(0.5 - distance, 0.0, 1.0); }

/// What the masks around a quad leave of it.
float shown(vec2 at)
{
    float inside = covered(roundedBox(at - (vMask.xy + vMask.zw) * 0.5, (vMask.zw - vMask.xy) * 0.5, vEnds.x));
    vec4 depth = vec4(at - vCut.xy, vCut.zw - at) / vec4(0.01, max(vEnds.y, 0.01), 0.01, max(vEnds.z, 0.01));
    return inside * clamp(min(min(depth.x, depth.y), min(depth.z, depth.w)), 0.0, 1.0);
}

void main()
{
    float edge = roundedBox(vAt, vStyle.xy, vShape.x);
    color = texture(uAtlas, mix(vSource.xy, vSource.zw, vTile - floor(vTile) * vStyle.w)) * vFill;
    color.rgb = mix(color.rgb, vec3(dot(color.rgb, vec3(0.3, 0.59, 0.11))), vStyle.z);
    color = mix(color, vBorder, vShape.y > 0.0 ? covered(-edge - vShape.y) : 0.0) * covered(edge);
    if (vShadow.a > 0.0)
    {
        // The curve of a blurred edge: half of the shadow at the edge itself.
        float far = roundedBox(vAt - vec2(0.0, vShape.z), vStyle.xy, vShape.x) / (vShape.w * 0.5);
        color += vShadow * (1.0 - color.a) / (1.0 + exp(1.702 * far));
    }
    color *= shown(vOnScreen);
}
