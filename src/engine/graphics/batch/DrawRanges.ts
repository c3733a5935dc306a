import type { Texture2D } from '../textures/Texture2D';

/** The runs of a batch that share a texture. A run ends where the next begins; the last where the batch ends. */
export class DrawRanges {
  count = 0;
  readonly textures: (Texture2D | undefined)[] = [];
  /** One entry more than there are runs, once the batch is closed. */
  readonly starts: number[] = [];

  add(texture: Texture2D | undefined, start: number) {
    this.textures[this.count] = texture;
    this.starts[this.count++] = start;
  }

  close(end: number) {
    this.starts[this.count] = end;
  }
}
