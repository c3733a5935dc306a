import { Disposable } from '../../resources/Disposable';
import type { BufferView } from '../buffers/BufferView';
import type { BufferType, BufferUsage } from '../enums';
import type { IGraphicsDevice } from '../IGraphicsDevice';
import type { StagingArray } from './StagingArray';

interface Link {
  readonly view: BufferView;
  isUsed: boolean;
  restingFrames: number;
}

/**
 * An endless stream of vertices or indices over device buffers of one size. A buffer that a frame has used rests for
 * some frames, since writing into one that the graphics card still reads would make the script wait.
 */
export class ChainedBufferView extends Disposable {
  private readonly links: Link[] = [];
  private current: BufferView | undefined = undefined;

  constructor(
    private readonly device: IGraphicsDevice,
    readonly bufferType: BufferType,
    readonly elementSize: number,
    readonly count: number,
    readonly usage: BufferUsage,
  ) {
    super();
  }

  /**
   * Uploads the first elements of the array and gives the buffer that begins with them. Adding to a buffer that has
   * been drawn from stalls the drawing, so one upload fills it, unless each upload gets new storage anyway.
   */
  write(staging: StagingArray, count: number) {
    const context = this.device.immediateContext;
    const bytes = staging.head(count * this.elementSize);
    if (!this.current || !context.optimizeBuffersData) this.current = this.takeNext();
    context.setData(this.current.dataBuffer, bytes.length, bytes);
    return this.current;
  }

  endFrame(buffering: number) {
    for (let index = 0; index < this.links.length; index++) {
      const link = this.links[index]!;
      link.restingFrames = link.isUsed ? buffering : Math.max(0, link.restingFrames - 1);
      link.isUsed = false;
    }
    this.current = undefined;
  }

  protected override onDisposing() {
    for (const { view } of this.links) view.dispose();
  }

  private takeNext() {
    let link = this.links.find(isFree);
    if (!link) {
      link = {
        view: this.device.createBuffer(this.bufferType, this.elementSize, this.count, this.usage),
        isUsed: false,
        restingFrames: 0,
      };
      this.links.push(link);
    }
    link.isUsed = true;
    return link.view;
  }
}

function isFree(link: Link) {
  return !link.isUsed && link.restingFrames === 0;
}
