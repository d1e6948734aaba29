// Like Painted, with a glint that runs over it as it turns.
bend _BendX _BendY

vertex
uniform float _Lamps;
out lowp vec4 v_color;
out mediump float v_fog;

void main() {
    vec3 world = WorldPosition();
    vec3 normal = WorldNormal();
    vec3 toEye = normalize(u_camera.xyz - world);
    float glint = pow(max(0.0, dot(normal, normalize(toEye - u_sunDirection.xyz))), 12.0);
    v_color = a_color * i_color * vec4(mix(Light(normal), vec3(1.0), 0.5 * _Lamps), 1.0);
    v_color.rgb = v_color.rgb * 1.08 + vec3(0.55, 0.5, 0.35) * glint;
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
