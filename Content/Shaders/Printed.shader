// Like Painted, with the material's texture on it: the runner, for his eyes.
bends
slide _Displacement
casts
texture _MainTex

vertex
include Paint
out mediump float v_fog;
out mediump vec2 v_place;

void main() {
    vec3 world = WorldPosition();
    v_color = Rounded(world);
    v_fog = Fog(world);
    v_place = TexturePlace();
    gl_Position = ToClip(world);
}

fragment
in lowp vec4 v_color;
in mediump float v_fog;
in mediump vec2 v_place;
out lowp vec4 f_color;

void main() {
    lowp vec4 color = texture(u_texture, v_place) * v_color;
    f_color = vec4(mix(color.rgb, u_fog.rgb, clamp(v_fog, 0.0, 1.0)), color.a);
}
