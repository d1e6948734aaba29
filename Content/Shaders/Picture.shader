// The material's texture as it is, whatever the light: pictures of screens.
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
    f_color = texture(u_texture, v_place) * v_color;
}
