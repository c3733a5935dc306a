import { FormatException, messageOf } from '#core/errors';
import { isJsonObject, type JsonObject } from '#core/records/FieldPathTools';
import { json } from '#core/records/fields';
import { JsonConvert } from '#core/records/JsonConvert';
import type { ConfigKey } from './ConfigKey';
import { ConfigKeyBuilder } from './ConfigKeyBuilder';
import { ConfigKeyToValueMap } from './ConfigKeyToValueMap';
import { EmptyPrefixBuilder, PrefixBuilder } from './Prefix';
import { SegmentChecker } from './Segment';
import { DefaultVersionComparer, Version, type VersionComparer } from './versions';

export class DynamicConfigException extends FormatException {}

/** Who this client is. */
export interface DynamicConfigOptions {
  /** The prefixes that hold for it, the weightiest first. */
  readonly prefixes?: readonly string[];
  readonly applicationVersion?: string;
  readonly versionComparer?: VersionComparer;
  /** From 0 to 99, the same at every start. Without one, only the entries for all players hold. */
  readonly seed?: number;
}

interface ConfigKeyValue {
  readonly key: ConfigKey;
  readonly path: readonly string[];
  readonly value: unknown;
}

/** Makes the plain tree for `DynamicConfig` from the served one, in which entries may hold only for some clients. */
export class ConfigReader {
  private readonly keys: ConfigKeyBuilder;
  private readonly version: Version | undefined;
  private readonly versions: VersionComparer;
  private readonly segments;

  constructor({ prefixes, applicationVersion, versionComparer, seed }: DynamicConfigOptions = {}) {
    const table = prefixes ? new PrefixBuilder(prefixes) : new EmptyPrefixBuilder();
    this.keys = new ConfigKeyBuilder(table);
    this.version = Version.tryParse(applicationVersion);
    this.versions = versionComparer ?? new DefaultVersionComparer();
    this.segments = seed === undefined ? SegmentChecker.DEFAULT_ONLY : new SegmentChecker(seed);
  }

  read(text: string): JsonObject {
    const winners = new ConfigKeyToValueMap<ConfigKeyValue>();
    for (const entry of this.entriesOf(parse(text))) {
      const rival = winners.get(entry.key);
      if (!rival || entry.key.compareTo(rival.key) >= 0) winners.set(entry.key, entry);
    }
    const tree = {};
    for (const { path, value } of winners.values) put(tree, path, value);
    return tree;
  }

  /** The more specific of two sections comes later, so that it wins where the keys of their entries are equal. */
  private entriesOf(section: JsonObject, parent?: ConfigKeyValue): ConfigKeyValue[] {
    const children = Object.entries(section).flatMap(([name, value]) => {
      const key = this.keys.build(name);
      return key && this.holds(key) ? [{ key, value }] : [];
    });
    children.sort((a, b) => a.key.compareTo(b.key));
    return children.flatMap(({ key, value }) => {
      const entry = { key: parent?.key.mergeWithOther(key) ?? key, path: [...(parent?.path ?? []), key.key], value };
      return isJsonObject(value) ? [{ ...entry, value: {} }, ...this.entriesOf(value, entry)] : [entry];
    });
  }

  private holds({ key, versionRange, segment }: ConfigKey) {
    return key !== '__proto__' && this.segments.check(segment) && versionRange.contains(this.version, this.versions);
  }
}

function parse(text: string): JsonObject {
  try {
    const tree = JsonConvert.deserializeObject(text, json.any);
    if (isJsonObject(tree)) return tree;
    throw new FormatException('It is no object');
  } catch (error) {
    throw new DynamicConfigException(`The configuration cannot be read. ${messageOf(error)}`, { cause: error });
  }
}

/** Sections come before their entries. Where a plain value has won over a section, the entries have no place. */
function put(tree: JsonObject, path: readonly string[], value: unknown) {
  const section = path
    .slice(0, -1)
    .reduce<unknown>((node, name) => (isJsonObject(node) ? node[name] : undefined), tree);
  if (isJsonObject(section)) (section as Record<string, unknown>)[path.at(-1)!] = value;
}
