// Coins: Shiny, and they shrink away once the runner has passed them, so that none stands before him.
bend _BendX _BendY

vertex
uniform float _Lamps;
out lowp vec4 v_color;
out mediump float v_fog;

const float PassedAt = 37.0;  // from the camera; he runs 38 ahead of it
const float GoneAt = 30.0;

void main() {
    vec3 world = WorldPosition();
    vec3 normal = WorldNormal();
    vec3 toEye = normalize(u_camera.xyz - world);
    float glint = pow(max(0.0, dot(normal, normalize(toEye - u_sunDirection.xyz))), 12.0);
    v_color = a_color * i_color * vec4(mix(Light(normal), vec3(1.0), 0.5 * _Lamps), 1.0);
    v_color.rgb = v_color.rgb * 1.08 + vec3(0.55, 0.5, 0.35) * glint;
    v_fog = Fog(world);
    vec3 middle = vec3(i_row0.w, i_row1.w, i_row2.w);
    float rest = clamp((middle.z - u_camera.z - GoneAt) / (PassedAt - GoneAt), 0.0, 1.0);
    gl_Position = ToClip(mix(middle, world, rest));
}

fragment
in lowp vec4 v_color;
in mediump float v_fog;
out lowp vec4 f_color;

void main() {
    f_color = vec4(mix(v_color.rgb, u_fog.rgb, clamp(v_fog, 0.0, 1.0)), v_color.a);
}
