import { AbstractIntervalAction } from './AbstractIntervalAction';

/** Only takes its time. */
export class EmptyIntervalAction extends AbstractIntervalAction {}

export class DelayAction extends EmptyIntervalAction {}
