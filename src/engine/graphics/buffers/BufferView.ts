import type { GlDataBuffer } from '../webgl/GlDataBuffer';

/** A buffer of the device seen as a row of vertices or indices. */
export class BufferView {
  constructor(
    readonly dataBuffer: GlDataBuffer,
    readonly elementSize: number,
    readonly count: number,
  ) {}

  get indexSize() {
    return this.elementSize;
  }

  dispose() {
    this.dataBuffer.dispose();
  }
}
