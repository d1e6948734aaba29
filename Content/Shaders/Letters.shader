// Letters, signs and cards of screens, from a texture of distances to their edges.
texture _MainTex

vertex
out lowp vec4 v_color;
out highp vec2 v_place;
flat out mediump float v_weight;

void main() {
    v_color = a_color * i_color;
    v_place = TexturePlace();
    v_weight = a_normal.x;  // how much bolder; a flat mesh has no other use for normals
    gl_Position = ToClip(WorldPosition());
}

fragment
in lowp vec4 v_color;
in highp vec2 v_place;
flat in mediump float v_weight;
out lowp vec4 f_color;

void main() {
    highp vec2 step = fwidth(v_place);
    highp float pixel = max(step.x, step.y) * float(textureSize(u_texture, 0).x) / 16.0;  // of the 16 between 0 and 1
    highp float inside = texture(u_texture, v_place).a - 0.5;
    inside = v_weight < 0.0 ? min(inside, -v_weight - inside) : inside + v_weight;  // a ring, or letters
    f_color = vec4(v_color.rgb, v_color.a * clamp(0.5 + inside / max(pixel, 0.0001), 0.0, 1.0));
}
