export class VideoPlaybackLength {
  constructor(
    readonly totalLengthSeconds = 0,
    readonly playedLengthSeconds = 0,
  ) {}
}
