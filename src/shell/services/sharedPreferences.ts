import { inject } from '#core/di/inject';
import type { PluginPreferences, PreferenceValue } from '../envelope/plugins';
import { Logger } from './NativeLogger';
import { askPlugin, plugins } from './plugins';

type Values = Map<string, PreferenceValue>;

export class SharedPreferencesAsync {
  constructor(private readonly preferences: PluginPreferences) {}

  async getAll(): Promise<Values> {
    const values = await askPlugin<Record<string, PreferenceValue>>((...ends) => this.preferences.getAll(...ends));
    return new Map(Object.entries(values));
  }

  async get(key: string): Promise<PreferenceValue | undefined> {
    return (await this.getAll()).get(key);
  }

  put(key: string, value: PreferenceValue): Promise<void> {
    return askPlugin((...ends) => this.preferences.put(key, value, ...ends));
  }

  remove(key: string): Promise<void> {
    return askPlugin((...ends) => this.preferences.remove(key, ...ends));
  }
}

/** Reads at once. A change shows at once too; its task tells when the phone has stored it. */
export class SharedPreferencesSync {
  constructor(
    private readonly stored: SharedPreferencesAsync,
    private readonly values: Values,
  ) {}

  get(key: string): PreferenceValue | undefined {
    return this.values.get(key);
  }

  put(key: string, value: PreferenceValue): Promise<void> {
    this.values.set(key, value);
    return this.stored.put(key, value);
  }

  remove(key: string): Promise<void> {
    this.values.delete(key);
    return this.stored.remove(key);
  }
}

const open = (name: string) => new SharedPreferencesAsync(plugins().sharedPreferences.getInstance(name));

export abstract class SharedPreferencesCache {
  protected readonly cached = new Map<string, Values>();

  isCached(name: string): boolean {
    return this.cached.has(name);
  }

  getValues(name: string): Values | undefined {
    return this.cached.get(name);
  }

  abstract load(name: string): Promise<void>;
}

export class SharedPreferencesCacheAndroid extends SharedPreferencesCache {
  private readonly logger = inject(Logger);

  async load(name: string) {
    const values = await open(name).getAll();
    if (this.isCached(name)) return; // another load was first, and its values are in use
    this.cached.set(name, values);
    this.logger.info(`SharedPreferences - ${name} is cached`);
  }
}

export class SharedPreferencesAsyncFactory {
  getInstance(name: string): SharedPreferencesAsync {
    return open(name);
  }
}

export class SharedPreferencesSyncFactory {
  private readonly cache = inject(SharedPreferencesCache);

  async getInstance(name: string): Promise<SharedPreferencesSync> {
    if (!this.cache.isCached(name)) await this.cache.load(name);
    return new SharedPreferencesSync(open(name), this.cache.getValues(name)!);
  }
}
