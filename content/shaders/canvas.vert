// A Quad, as engine/canvas/drawing/Painting.h describes it.
layout(location = 0) in vec4 iPlace;
layout(location = 1) in vec4 iSource;
layout(location = 2) in vec4 iTiles;
layout(location = 3) in vec4 iMask;
layout(location = 4) in vec4 iCut;
layout(location = 5) in vec4 iShape;
layout(location = 6) in vec4 iEnds;
layout(location = 7) in vec4 iStyle;
layout(location = 8) in vec4 iTopLeft;
layout(location = 9) in vec4 iTopRight;
layout(location = 10) in vec4 iBottomLeft;
layout(location = 11) in vec4 iBottomRight;
layout(location = 12) in vec4 iBorder;
layout(location = 13) in vec4 iShadow;

uniform vec2 uScreen;
uniform highp sampler2D uAtlas;

out vec2 vAt; // pixels from the quad's middle, as if it were not turned
out vec2 vOnScreen;
out vec2 vTile;
out vec4 vFill;
flat out vec4 vSource;
flat out vec4 vMask;
flat out vec4 vCut;
flat out vec4 vShape;
flat out vec4 vEnds;
flat out vec4 vStyle; // half its size, grey, tiled
flat out vec4 vBorder;
flat out vec4 vShadow;

vec4 premultiplied(vec4 color) { return vec4(color.rgb * color.a, color.a); }

void main()
{
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1);
    float margin = iShadow.a > 0.0 ? iShape.w * 1.5 + iShape.z : 0.0;
    vec2 at = mix(iPlace.xy - margin, iPlace.zw + margin, corner);

    vec2 size = iPlace.zw - iPlace.xy;
    vec2 share = (at - iPlace.xy) / size;
    vec2 middle = (iPlace.xy + iPlace.zw) * 0.5;
    vec2 turn = vec2(cos(iStyle.x), sin(iStyle.x));
    vAt = at - middle;
    vOnScreen = middle + vec2(vAt.x * turn.x - vAt.y * turn.y, vAt.x * turn.y + vAt.y * turn.x);
    vTile = mix(iTiles.xy, iTiles.zw, share);
    vFill = mix(mix(premultiplied(iTopLeft), premultiplied(iTopRight), share.x),
        mix(premultiplied(iBottomLeft), premultiplied(iBottomRight), share.x), share.y);
    vSource = iSource / vec2(textureSize(uAtlas, 0)).xyxy;
    vMask = iMask;
    vCut = iCut;
    vShape = iShape;
    vEnds = iEnds;
    vStyle = vec4(size * 0.5, iStyle.yz);
    vBorder = premultiplied(iBorder);
    vShadow = premultiplied(iShadow);
    gl_Position = vec4(vOnScreen / uScreen * 2.0 - 1.0, 0.0, 1.0) * vec4(1.0, -1.0, 1.0, 1.0);
}
