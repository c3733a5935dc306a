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
  private written = 0;

  constructor(
    private readonly device: IGraphicsDevice,
    readonly bufferType: BufferType,
    readonly elementSize: number,
    readonly count: number,
    readonly usage: BufferUsage,
  ) {
    super();
  }

  /** The buffer of the last `write`. */
  get bufferView() {
    return this.current!;
  }
  /** Uploads the first elements of the array, and tells at which element of `bufferView` they begin. */
  write(staging: StagingArray, count: number) {
    const bytes = staging.head(count * this.elementSize);
    if (!this.current || this.written * this.elementSize + bytes.length > this.current.dataBuffer.size) this.takeNext();
    const first = this.written;
    this.device.immediateContext.setBufferSubData(this.bufferView.dataBuffer, first * this.elementSize, bytes);
    this.written += count;
    return first;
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
    this.current = link.view;
    this.written = 0;
  }
}

function isFree(link: Link) {
  return !link.isUsed && link.restingFrames === 0;
}
