export class CellShift {
  constructor(public shift: number) {}
}

export interface ICellPropsConfig {
  readonly defaultKerning: number;
  readonly cellSymbolShiftMapping?: ReadonlyMap<string, number>;
}

/** The spacing of the digit cells of a counter. */
export class CellPropsProvider {
  defaultKerning = 1;
  private readonly shifts = new Map<string, CellShift>();

  static fromConfig({ defaultKerning, cellSymbolShiftMapping }: ICellPropsConfig): CellPropsProvider {
    const provider = new CellPropsProvider().withDefaultKerning(defaultKerning);
    cellSymbolShiftMapping?.forEach((shift, cell) => provider.withCellShift(cell, shift));
    return provider;
  }

  withDefaultKerning(kerning: number): this {
    this.defaultKerning = kerning;
    return this;
  }

  withCellShift(cell: string, shift: number): this {
    this.shifts.set(cell, new CellShift(shift));
    return this;
  }

  getCellShift(cell: string): number {
    return this.shifts.get(cell)?.shift ?? 0;
  }
}
