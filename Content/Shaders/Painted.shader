// Figures, pickups and trains: painted corners in sun, sky light and fog, bent away with the distance. At night they
// stand out from the street.
bend _BendX _BendY
slide _Displacement
casts

vertex
uniform float _Lamps;
out lowp vec4 v_color;
out mediump float v_fog;

void main() {
    vec3 world = WorldPosition();
    vec3 normal = WorldNormal();
    float edge = 1.0 - max(0.0, dot(normal, normalize(u_camera.xyz - world)));
    vec3 lit = a_color.rgb * i_color.rgb * mix(Light(normal), vec3(1.0), 0.4 * _Lamps);
    v_color = vec4(mix(lit, vec3(1.0, 0.82, 0.45), _Lamps * (1.0 - a_color.a)), i_color.a);
    v_color.rgb += u_above.rgb * (0.06 * edge * edge * edge);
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
