import { Description } from '../Description';

/** A run of equally long elements in memory. */
export class StridedBufferView extends Description {
  pointer: Uint8Array = new Uint8Array();
  stride = 0;
  start = 0;
  capacity = 0;

  set(pointer: Uint8Array, stride: number, start: number, capacity: number) {
    this.pointer = pointer;
    this.stride = stride;
    this.start = start;
    this.capacity = capacity;
    return this;
  }
}
