import { ValueRecord } from '#core/records/ValueRecord';

export class OperationResult extends ValueRecord {
  constructor(
    public result = false,
    public error?: string,
    public exception?: unknown,
  ) {
    super();
  }

  static get success() {
    return new OperationResult(true, '');
  }
}
