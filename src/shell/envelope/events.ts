import { log } from './log';

export class EventStub {
  bubbles = false;
  cancelBubble = false;
  cancelable = false;
  target: unknown = null;
  currentTarget: unknown = null;

  constructor(public type?: string) {}

  initEvent(type: string, bubbles = false, cancelable = false) {
    Object.assign(this, { type, bubbles, cancelable });
  }

  preventDefault() {}
}

export class CustomEventStub<T = unknown> extends EventStub {
  readonly detail: T | null;

  constructor(type: string, init?: { readonly detail?: T }) {
    super(type);
    this.detail = init?.detail ?? null;
  }

  override preventDefault() {
    log(`preventing default for [${this.type}]`);
  }
}

export class LoadEventStub extends EventStub {
  override type = 'load';
}

export class ErrorEventStub extends EventStub {
  override type = 'error';

  constructor(
    readonly message: unknown,
    readonly filename = '',
    readonly lineno = 0,
    readonly colno = 0,
    readonly error?: unknown,
  ) {
    super();
  }
}

export class RejectionEventStub extends EventStub {
  override type = 'unhandledrejection';

  constructor(
    readonly promise: Promise<unknown>,
    readonly reason: unknown,
  ) {
    super();
  }
}

export class CloseEventStub extends EventStub {
  readonly wasClean = true;
  readonly code = 1000;
  readonly reason = 'Normal';
}

export class MessageEventStub extends EventStub {
  readonly data = '';
  readonly origin = '';
  readonly lastEventId = '';
  readonly ports = [];

  initMessageEvent() {
    log('MessageEvent.initMessageEvent is not implemented');
  }
}

export class MouseEventStub extends EventStub {
  readonly button = 0;

  constructor(
    type: string,
    override target: unknown,
    readonly clientX: number,
    readonly clientY: number,
  ) {
    super(type);
  }
}

export class KeyEventStub extends EventStub {
  constructor(
    type: string,
    readonly keyCode: number,
    readonly charCode: number,
  ) {
    super(type);
  }
}
