import { ContentException } from '../ContentException';

/** An object of a manifest. It comes over the network, so each value is checked, and a failure names its place. */
export class ManifestJson {
  readonly values: Readonly<Record<string, unknown>>;

  constructor(
    values: unknown,
    private readonly place = '',
  ) {
    if (typeof values !== 'object' || !values || Array.isArray(values)) {
      throw new ContentException(`${place || 'the manifest'} is not an object`);
    }
    this.values = values as Record<string, unknown>;
  }

  static of(json: unknown) {
    return json instanceof ManifestJson ? json : new ManifestJson(json);
  }

  text(key: string) {
    return this.read(key, 'string') as string | undefined;
  }

  number(key: string) {
    return this.read(key, 'number') as number | undefined;
  }

  flag(key: string) {
    return this.read(key, 'boolean') as boolean | undefined;
  }

  object(key: string) {
    return this.has(key) ? new ManifestJson(this.values[key], this.placeOf(key)) : undefined;
  }

  list(key: string) {
    if (!this.has(key)) return undefined;
    const entries = this.values[key];
    if (!Array.isArray(entries)) this.fail(key, 'is not a list');
    return entries.map((entry, index) => new ManifestJson(entry, `${this.placeOf(key)}[${index}]`));
  }

  map<T>(key: string, readValue: (json: ManifestJson, key: string) => T | undefined): Map<string, T> | undefined {
    const json = this.object(key);
    const keys = json && Object.keys(json.values).filter((name) => json.has(name));
    return keys && new Map(keys.map((name) => [name, readValue(json, name)!]));
  }

  texts(key: string) {
    return this.map(key, (json, name) => json.text(name));
  }

  fail(key: string, fault: string): never {
    throw new ContentException(`${this.placeOf(key)} ${fault}`);
  }

  private read(key: string, type: string): unknown {
    if (!this.has(key)) return undefined;
    return typeof this.values[key] === type ? this.values[key] : this.fail(key, `is not a ${type}`);
  }

  private has(key: string) {
    return this.values[key] !== undefined && this.values[key] !== null;
  }

  private placeOf(key: string) {
    return this.place ? `${this.place}.${key}` : key;
  }
}
