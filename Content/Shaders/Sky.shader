// From the fog's colour at the horizon up to the material's, with some clouds, and the sun where the light comes from.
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

float Puff(highp vec2 place, highp vec2 middle, float size) {
    return smoothstep(size, size * 0.82, length(place - middle));
}
// Three puffs on a flat bottom.
float Cloud(highp vec2 place, highp vec2 middle, float size) {
    highp vec2 from = (place - middle) / size;
    float puffs = max(Puff(from, vec2(0.0, 0.1), 0.5), max(Puff(from, vec2(-0.6, -0.05), 0.33), Puff(from, vec2(0.55, 0.0), 0.4)));
    return puffs * smoothstep(-0.22, -0.16, from.y);
}

void main() {
    highp vec3 direction = normalize(v_direction);
    float height = smoothstep(0.03, 0.5, direction.y);  // 2 to 30 degrees
    vec3 color = mix(u_fog.rgb, v_top.rgb, height);

    if (direction.z > 0.1 && direction.y > 0.1) {  // the runner looks along z all the time
        highp vec2 place = direction.xy / direction.z;
        place.x += 0.004 * u_camera.w;
        place.x = mod(place.x + 1.2, 2.4) - 1.2;  // they come round again
        float clouds = max(Cloud(place, vec2(-0.24, 0.21), 0.09),
                           max(Cloud(place, vec2(0.16, 0.29), 0.13), Cloud(place, vec2(0.85, 0.24), 0.12)));
        color = mix(color, vec3(1.0), clouds * 0.75);
    }
    float disc = smoothstep(0.9985, 0.9989, dot(direction, -u_sunDirection.xyz));  // 3 degrees wide
    f_color = vec4(mix(color, vec3(1.0, 0.79, 0.29), disc), 1.0);
}
