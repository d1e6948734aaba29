// For vertex code: the colour of painted corners. Those with a low alpha are windows and lamps: they light up in the
// evening.
uniform float _Lamps;  // how bright they are, 0 to 1
out lowp vec4 v_color;

// As it's seen through the fog. Long shapes are cut for the bend, so corners are near enough for it.
vec4 InFog(vec4 color, float fog) { return vec4(mix(color.rgb, u_fog.rgb, clamp(fog, 0.0, 1.0)), color.a); }

vec4 Painted(vec3 light) {
    vec3 lit = a_color.rgb * i_color.rgb * light;
    return vec4(mix(lit, vec3(1.0, 0.82, 0.45), _Lamps * (1.0 - a_color.a)), i_color.a);
}

// What the runner must see stands out from the street by night.
vec3 TrackLight(vec3 normal) { return mix(Light(normal), vec3(1.0), 0.4 * _Lamps); }

// With edges that catch the light of the sky.
vec4 Rounded(vec3 world) {
    vec3 normal = WorldNormal();
    vec4 color = Painted(TrackLight(normal));
#ifdef OBJECT_RIMLIGHT
    float edge = 1.0 - max(0.0, dot(normal, normalize(u_camera.xyz - world)));
    color.rgb += u_above.rgb * (0.06 * edge * edge * edge);
#endif
    return color;
}

// With a glint that runs over it as it turns.
vec4 Polished(vec3 world) {
    vec3 normal = WorldNormal();
    vec4 color = a_color * i_color * vec4(mix(Light(normal), vec3(1.0), 0.5 * _Lamps), 1.0);
    color.rgb *= 1.08;
#ifdef SHADER_QUALITY_HIGH
    vec3 toEye = normalize(u_camera.xyz - world);
    color.rgb += vec3(0.55, 0.5, 0.35) * pow(max(0.0, dot(normal, normalize(toEye - u_sunDirection.xyz))), 12.0);
#endif
    return color;
}
