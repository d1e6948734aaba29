// A picture with a gleam that runs over it, from its upper left corner to the lower right one.
texture _IconMap
value _MaskProgress

vertex
out lowp vec4 v_color;
out mediump vec2 v_place;
out mediump float v_way;  // from the middle of the gleam

void main() {
    v_color = a_color * i_color;
    v_place = TexturePlace();
    v_way = (a_uv.x + 1.0 - a_uv.y) * 0.5 - i_values.x + 0.5;
    gl_Position = ToClip(WorldPosition());
}

fragment
in lowp vec4 v_color;
in mediump vec2 v_place;
in mediump float v_way;
out lowp vec4 f_color;

void main() {
    f_color = texture(u_texture, v_place) * v_color;
    f_color.rgb += vec3(0.8 * max(0.0, 1.0 - abs(v_way) / 0.15));
}
