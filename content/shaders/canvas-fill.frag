// The plain middle of a large box, where canvas.frag would come to the same at several times the cost.
precision highp float;

in vec4 vFill;
out vec4 color;

void main()
{
    color = vFill;
}
