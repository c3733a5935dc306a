import { InterruptBatchReason } from './enums';

/** What the running frame has drawn so far; after the frame, what it drew. */
export class FrameStatistic {
  drawCalls = 0;
  indices = 0;
  vertices = 0;
  batches = 0;
  /** All the reasons for which batches ended: where to look when there are too many. */
  interruptReasons = InterruptBatchReason.None;

  drawCall(indexCount: number, vertexCount: number) {
    this.drawCalls++;
    this.indices += indexCount;
    this.vertices += vertexCount;
  }

  interruptBatch(reason: InterruptBatchReason) {
    this.batches++;
    this.interruptReasons |= reason;
  }

  reset() {
    this.drawCalls = 0;
    this.indices = 0;
    this.vertices = 0;
    this.batches = 0;
    this.interruptReasons = InterruptBatchReason.None;
  }
}
