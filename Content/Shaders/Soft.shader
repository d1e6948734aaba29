// Round spots that fade towards their edge: dust and sparks.
bends

vertex
out lowp vec4 v_color;
out mediump vec2 v_place;

void main() {
    v_color = a_color * i_color;
    v_place = a_uv * 2.0 - 1.0;
    gl_Position = ToClip(WorldPosition());
}

fragment
in lowp vec4 v_color;
in mediump vec2 v_place;
out lowp vec4 f_color;

void main() {
    f_color = vec4(v_color.rgb, v_color.a * smoothstep(1.0, 0.45, length(v_place)));
}
