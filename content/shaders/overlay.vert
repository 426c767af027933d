uniform vec2 uSize;

layout(location = 0) in vec2 aPixel; // from the top left
layout(location = 1) in vec2 aLetter;
layout(location = 2) in vec4 aColor;

out vec2 vLetter;
out vec4 vColor;

void main()
{
    vLetter = aLetter;
    vColor = aColor;
    gl_Position = vec4((aPixel / uSize * 2.0 - 1.0) * vec2(1.0, -1.0), 0.0, 1.0);
}
