import { string } from '#core/records/fields';

export class SpinRequest {
  linesCount = 0;
  betId = 0;
  betMultiplierId = 0;
  /** The text of an `ApiRequestCheat`. */
  cheat = string();
  cheatValue = string();
  requestGUID = string();
}

export class MultiplierData {
  constructor(
    public betMultiplierId = 0,
    public betMultiplierValue = 0,
  ) {}
}
