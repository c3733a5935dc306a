export class SuperBonusSector {
  constructor(
    readonly sectorIndex: number,
    readonly itemId: number,
    /** None for an item that the configuration does not know. */
    readonly state: string | undefined,
  ) {}
}

export class SuperBonusSectorsProvider {
  private sectors: readonly SuperBonusSector[] = [];

  constructor(private readonly config: { readonly wheelItemsMapping: ReadonlyMap<number, string> }) {}

  setSectors(itemIds: readonly number[]) {
    this.sectors = itemIds.map((id, index) => new SuperBonusSector(index, id, this.config.wheelItemsMapping.get(id)));
  }

  getSectors() {
    return this.sectors;
  }
}
