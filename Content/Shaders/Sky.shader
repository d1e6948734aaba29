// From the fog's colour at the horizon up to the material's, with the sun where the light comes from.
vertex
out highp vec3 v_direction;
out lowp vec4 v_top;

void main() {
    v_direction = SkyDirection();
    v_top = i_color;
    gl_Position = SkyPosition();
}

fragment
in highp vec3 v_direction;
in lowp vec4 v_top;
out lowp vec4 f_color;

void main() {
    highp vec3 direction = normalize(v_direction);
    float height = smoothstep(0.03, 0.5, direction.y);                             // 2 to 30 degrees
    float disc = smoothstep(0.9985, 0.9989, dot(direction, -u_sunDirection.xyz));  // 3 degrees wide
    f_color = vec4(mix(mix(u_fog.rgb, v_top.rgb, height), vec3(1.0, 0.79, 0.29), disc), 1.0);
}
