import { inject } from '#core/di/inject';
import type { Event } from '#net/eventstream/Event';
import { IEventStream } from '#net/eventstream/IEventStream';
import { unixTimeNow } from '#net/eventstream/unixTimeNow';
import { EventStreamEventFactory } from '../EventStreamEventFactory';

type Factory = typeof EventStreamEventFactory;
type BuilderName = Exclude<keyof Factory, 'prototype'>;
type Methods<M extends Record<string, BuilderName>> = {
  readonly [Name in keyof M]: (...values: Parameters<Factory[M[Name]]>) => void;
};

export abstract class Reporter {
  protected readonly eventStream = inject(IEventStream);
}

/** A reporter whose methods pass their values on: `extends reporter({ reportVideoStarted: 'adsVideoStarted' })`. */
export function reporter<const M extends Record<string, BuilderName>>(methods: M): new () => Reporter & Methods<M> {
  class PassingReporter extends Reporter {
    static {
      for (const [name, builderName] of Object.entries(methods)) {
        const build = EventStreamEventFactory[builderName] as (...values: unknown[]) => Event;
        const report = function (this: PassingReporter, ...values: unknown[]) {
          this.eventStream.write(build(...values));
        };
        Object.defineProperty(this.prototype, name, { value: report, writable: true, configurable: true });
      }
    }
  }
  return PassingReporter as never;
}

/** Reports the steps of one dialog, which the funnel id ties together. */
export abstract class FunnelReporter extends Reporter {
  protected funnelId: string | undefined;

  initialize(funnelId?: string) {
    this.funnelId = funnelId ?? String(unixTimeNow());
  }
}
