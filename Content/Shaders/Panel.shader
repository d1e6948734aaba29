// Boxes of the run's display, with round corners. For flat squares with a side of 1, stretched as needed.
value _Roundness  // 1 makes half circles of the ends
value _Lip        // how far its darker lower edge shows

vertex
out lowp vec4 v_color;
out highp vec2 v_place;  // from the middle
flat out highp vec2 v_half;
flat out mediump vec2 v_values;

void main() {
    v_half = 0.5 * vec2(length(vec3(i_row0.x, i_row1.x, i_row2.x)), length(vec3(i_row0.y, i_row1.y, i_row2.y)));
    v_place = a_position.xy * 2.0 * v_half;
    v_values = i_values.xy;
    v_color = i_color;
    gl_Position = ToClip(WorldPosition());
}

fragment
in lowp vec4 v_color;
in highp vec2 v_place;
flat in highp vec2 v_half;
flat in mediump vec2 v_values;
out lowp vec4 f_color;

// 1 inside, softly 0 outside.
highp float Inside(highp vec2 place, highp vec2 size) {
    highp float radius = min(size.x, size.y) * v_values.x;
    highp vec2 corner = abs(place) - size + radius;
    highp float outside = length(max(corner, 0.0)) + min(max(corner.x, corner.y), 0.0) - radius;
    return clamp(0.5 - outside / fwidth(v_place.y), 0.0, 1.0);
}

void main() {
    highp vec2 lip = vec2(0.0, 0.5 * v_values.y);
    lowp float face = v_values.y > 0.0 ? Inside(v_place - lip, v_half - lip) : 1.0;
    f_color = vec4(v_color.rgb * mix(0.72, 1.0, face), v_color.a * Inside(v_place, v_half));
}
