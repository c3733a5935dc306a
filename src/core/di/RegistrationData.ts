import type { ILifetimeScope } from './ILifetimeScope';
import type { AnyToken, Key } from './service';

export type Create = (scope: ILifetimeScope, values: readonly unknown[]) => object;

/** What a registration says, as the scopes read it. */
export class RegistrationData {
  readonly services: { readonly token: AnyToken; readonly key?: Key }[] = [];
  /** The key under which this class gets a service that it injects without one. */
  keyFor: Map<AnyToken, Key> | undefined;
  /** How instances are shared. 'unsaid' means not at all, except in a machine's scope. */
  sharing: 'unsaid' | 'none' | 'scope' | 'single' | 'matching' = 'unsaid';
  /** With 'matching', the nearest scope with one of these tags holds the instance. */
  matchingTags: readonly string[] = [];
  isOwned = true;
  /** The object of an instance registration. */
  instance: object | undefined;
  activatesAtOnce = false;
  /** An earlier registration of the service stays the one that is resolved. */
  preservesDefaults = false;
  /** For diagnostics: how many instances may live at once. */
  livingLimit: number | undefined;
  readonly metadata = new Map<string, unknown>();
  /**
   * These are called for each instance after the scope has stored it, so they may resolve services that depend on it.
   */
  activated: ((instance: any, scope: ILifetimeScope) => unknown)[] | undefined;
  /** The instances that are being built right now; only a second one can close a cycle. */
  buildsUnderWay = 0;

  constructor(
    readonly defaultService: AnyToken,
    /** Builds an instance. The activation events replace it with a wrapper. */
    public create: Create,
  ) {}

  /** The services that it provides; the class itself when none is named. */
  get provided() {
    return this.services.length ? this.services : [{ token: this.defaultService }];
  }

  /** Returns a registration for another token with the same lifetime and ownership. */
  copyFor(token: AnyToken, create: Create): RegistrationData {
    const { keyFor, sharing, matchingTags, isOwned, activated } = this;
    return Object.assign(new RegistrationData(token, create), { keyFor, sharing, matchingTags, isOwned, activated });
  }
}

/** Makes registrations on demand. A scope asks it once for each service. */
export interface IRegistrationSource {
  registrationsFor(token: AnyToken, key: Key | undefined, accessor: RegistrationAccessor): RegistrationData[];
}
export type RegistrationAccessor = (token: AnyToken, key?: Key) => readonly RegistrationData[];
