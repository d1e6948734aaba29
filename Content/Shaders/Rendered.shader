// What a camera has drawn into a texture, shown on a screen. At its edges, colours there are mixed with nothing.
texture _MainTex

vertex
out lowp vec4 v_color;
out mediump vec2 v_place;

void main() {
    v_color = a_color * i_color;
    v_place = TexturePlace();
    gl_Position = ToClip(WorldPosition());
}

fragment
in lowp vec4 v_color;
in mediump vec2 v_place;
out lowp vec4 f_color;

void main() {
    mediump vec4 seen = texture(u_texture, v_place);
    f_color = vec4(seen.rgb / max(seen.a, 0.004), seen.a) * v_color;
}
