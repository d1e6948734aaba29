// The dark spot below whoever jumps. For discs that lie flat, with a radius of 2.6.
bends

vertex
out lowp vec4 v_color;
out mediump vec2 v_place;

void main() {
    v_color = a_color * i_color;
    v_place = a_position.xz / 2.6;
    gl_Position = ToClip(WorldPosition());
}

fragment
in lowp vec4 v_color;
in mediump vec2 v_place;
out lowp vec4 f_color;

void main() {
    f_color = vec4(v_color.rgb, v_color.a * smoothstep(1.0, 0.3, length(v_place)));
}
