/** Rows of pixels or other elements in memory; `pitch` is the bytes from one row to the next. */
export class DataBlock {
  constructor(
    readonly data: Uint8Array,
    readonly columns: number,
    readonly rows: number,
    readonly pitch: number,
    readonly elementSize: number,
  ) {}

  static allocate(columns: number, rows: number, elementSize: number) {
    return new DataBlock(
      new Uint8Array(columns * rows * elementSize),
      columns,
      rows,
      columns * elementSize,
      elementSize,
    );
  }
}
