import { ParamEvent, ParameterSignalEvent, SignalEvent } from '../../nodes/events';
import { areEqual } from '../actions/areEqual';

/** Decides whether an event triggers a transition. */
export interface IRule {
  test(event: object): boolean;
}

export class NamedEventTest implements IRule {
  constructor(readonly name: string) {}

  test(event: object): boolean {
    return event instanceof ParamEvent && event.param === this.name;
  }
}

/** Accepts one signal of one node. */
export class SignalTest implements IRule {
  constructor(
    public signalSender?: object,
    public signalName = '',
  ) {}

  setContext(sender: object, name: string) {
    this.signalSender = sender;
    this.signalName = name;
  }

  test(event: object): boolean {
    return event instanceof SignalEvent && event.name === this.signalName && event.sender === this.signalSender;
  }

  reset() {}

  toString() {
    return `Signal(${this.signalName}, ${this.senderName})`;
  }

  protected get senderName() {
    return this.signalSender?.constructor.name;
  }
}

/** Accepts one signal of one node when it carries a certain value. */
export class ParameterSignalTest<T = unknown> extends SignalTest {
  constructor(
    readonly param: T,
    public comparer: (raised: T, wanted: T) => boolean = areEqual,
  ) {
    super();
  }

  static create<T>(param: T): ParameterSignalTest<T> {
    return new ParameterSignalTest(param);
  }

  override test(event: object): boolean {
    return event instanceof ParameterSignalEvent && super.test(event) && this.comparer(event.param as T, this.param);
  }

  override toString() {
    return `Signal(${this.signalName}<${String(this.param)}>, ${this.senderName})`;
  }
}
