// One colour, whatever the light, the fog and the bend: for things that belong to the screen.
vertex
out lowp vec4 v_color;

void main() {
    v_color = a_color * i_color;
    gl_Position = ToClip(WorldPosition());
}

fragment
include Plain
