import type { IViewContext } from '#app/ui/showing/IViewContext';

export enum VideoStreamingPopupType {
  /** It offers a replay at the end, and stays until the player closes it. */
  Default,
  /** It closes when the video has ended. */
  Closing,
}

/** Tells what to play, and over which screen. */
export class VideoStreamingInfo {
  constructor(
    readonly viewContext: IViewContext,
    readonly videoLink: string,
    readonly popupType = VideoStreamingPopupType.Default,
  ) {}
}

export class VideoLengthsInfo {
  constructor(
    readonly videoLengthSeconds = 0,
    readonly replayLengthSeconds = 0,
    readonly originalLengthSeconds = 0,
  ) {}
}
