import { Logger } from '../logging/Logger';
import { ExternalApiBase } from './ExternalApiBase';

const log = new Logger('WrapperCall');

/** A call of a function that the host should have, but an older one may lack. */
export class WrapperCall<T = unknown> {
  private readonly values: unknown[] = [];
  private defaultValue: T | undefined;

  constructor(
    private readonly name: string,
    private readonly host = ExternalApiBase.instance,
  ) {}

  with(value: unknown): this {
    this.values.push(value);
    return this;
  }

  withDefaultValue(value: T): this {
    this.defaultValue = value;
    return this;
  }

  invoke(): T | undefined {
    const call = this.host.findFunction(this.name);
    if (call) return call(...this.values) as T;
    log.warn(`${this.name} method is not available on wrapper side. Default value will be returned instead`);
    return this.defaultValue;
  }
}
