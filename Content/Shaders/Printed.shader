// Like Painted, with the material's texture on it: the runner, for his eyes.
bend _BendX _BendY
slide _Displacement
casts
texture _MainTex

vertex
uniform float _Lamps;
out lowp vec4 v_color;
out mediump float v_fog;
out mediump vec2 v_place;

void main() {
    vec3 world = WorldPosition();
    vec3 normal = WorldNormal();
    float edge = 1.0 - max(0.0, dot(normal, normalize(u_camera.xyz - world)));
    vec3 lit = a_color.rgb * i_color.rgb * mix(Light(normal), vec3(1.0), 0.4 * _Lamps);
    v_color = vec4(mix(lit, vec3(1.0, 0.82, 0.45), _Lamps * (1.0 - a_color.a)), i_color.a);
    v_color.rgb += u_above.rgb * (0.06 * edge * edge * edge);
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
