// Seen when the lamps are lit.
vertex
uniform float _Lamps;
out lowp vec4 v_color;

void main() {
    v_color = vec4(a_color.rgb, max(0.0, _Lamps * 1.6 - 0.8));
    gl_Position = ToClip(WorldPosition());
}

fragment
include Plain
