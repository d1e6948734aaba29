// Like Glowing, and the material's alpha tells whether they are on.
bend _BendX _BendY
slide _Displacement

vertex
out lowp vec4 v_color;
out mediump float v_fog;

void main() {
    vec3 world = WorldPosition();
    v_color = vec4(a_color.rgb * i_color.rgb * (0.2 + 0.8 * i_color.a), 1.0);
    v_fog = Fog(world);
    gl_Position = ToClip(world);
}

fragment
in lowp vec4 v_color;
in mediump float v_fog;
out lowp vec4 f_color;

void main() {
    f_color = vec4(mix(v_color.rgb, u_fog.rgb, clamp(v_fog, 0.0, 1.0)), v_color.a);
}
