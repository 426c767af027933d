precision mediump float;

uniform sampler2D uLetters;

in vec2 vLetter;
in vec4 vColor;

out vec4 color;

void main()
{
    color = vColor * texture(uLetters, vLetter);
}
