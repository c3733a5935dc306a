import { ValueRecord } from '#core/records/ValueRecord';
import type { AbstractIntervalAction } from '#engine/scene/actions/AbstractIntervalAction';

// The defaults and small records of machine features. Times are milliseconds.

export class ActiveDimmedAnimationPair extends ValueRecord {
  constructor(
    public activeAnimation?: AbstractIntervalAction,
    public dimmedAnimation?: AbstractIntervalAction,
  ) {
    super();
  }
}
