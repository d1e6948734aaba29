// A picture that is wiped into sight, from its upper left corner to the lower right one.
texture _MainTex
value _MaskProgress

vertex
out lowp vec4 v_color;
out mediump vec2 v_place;
out mediump float v_seen;  // how far the wipe has passed this corner

void main() {
    v_color = a_color * i_color;
    v_place = TexturePlace();
    v_seen = (1.1 * i_values.x - (a_uv.x + 1.0 - a_uv.y) * 0.5) / 0.1;
    gl_Position = ToClip(WorldPosition());
}

fragment
in lowp vec4 v_color;
in mediump vec2 v_place;
in mediump float v_seen;
out lowp vec4 f_color;

void main() {
    f_color = texture(u_texture, v_place) * v_color;
    f_color.a *= clamp(v_seen, 0.0, 1.0);
}
