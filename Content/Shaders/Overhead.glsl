// For vertex code: what hangs high above the track lifts itself over a camera that comes flying.
const float OnRoofs = 56.0;  // heights of the camera
const float HighestJump = 74.5;

float LiftOverCamera(float ahead) {
    float begin = mix(60.0, 100.0, smoothstep(OnRoofs, HighestJump, u_camera.y));  // sooner for who falls towards it
    return 1.5 * max(0.0, begin - ahead);
}
