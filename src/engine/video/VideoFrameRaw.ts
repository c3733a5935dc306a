/** What a frame is read from: the element that plays, or a still picture. */
export interface FrameBuffer {
  readonly resource: TexImageSource | undefined;
}

export class VideoFrameRaw {
  frameNumber = -1;
  frameBuffer: FrameBuffer | undefined = undefined;

  setFrameNumber(frameNumber: number) {
    this.frameNumber = frameNumber;
  }

  setFrameBuffer(frameBuffer: FrameBuffer | undefined) {
    this.frameBuffer = frameBuffer;
  }
}
