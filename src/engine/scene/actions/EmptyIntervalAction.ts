import { AbstractIntervalAction } from './AbstractIntervalAction';

/** An action that does nothing for its length. */
export class EmptyIntervalAction extends AbstractIntervalAction {}

export class DelayAction extends EmptyIntervalAction {}
