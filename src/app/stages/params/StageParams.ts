/** The base of what a stage or sub-stage is opened with. */
export class StageParams {
  static readonly EMPTY: Readonly<StageParams> = new StageParams();

  constructor(public isNewSession = false) {}

  toString() {
    const plainFields = Object.entries(this).filter(([, value]) => typeof value !== 'object' && value !== undefined);
    return plainFields.map(([name, value]) => `${name}: ${value}`).join(', ');
  }
}
