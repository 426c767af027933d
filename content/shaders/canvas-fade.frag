precision mediump float;

uniform sampler2D uLayer;
uniform float uAlpha;

out vec4 color;

void main()
{
    color = texelFetch(uLayer, ivec2(gl_FragCoord.xy), 0) * uAlpha;
}
