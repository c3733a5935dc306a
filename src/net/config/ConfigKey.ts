import { Prefix } from './Prefix';
import { Segment } from './Segment';
import { VersionRange } from './versions';

/** The name or path of an entry, and for whom it holds. Of two entries with one path, the greater key wins. */
export class ConfigKey {
  constructor(
    readonly key: string,
    readonly prefix = Prefix.EMPTY,
    readonly versionRange = VersionRange.ANY,
    readonly segment = Segment.DEFAULT,
  ) {}

  static merge(parent: ConfigKey, child: ConfigKey) {
    const prefix = parent.prefix.mergeWithOther(child.prefix);
    return new ConfigKey(`${parent.key}:${child.key}`, prefix, child.versionRange, child.segment);
  }

  mergeWithOther(child: ConfigKey) {
    return ConfigKey.merge(this, child);
  }

  compareTo({ prefix, versionRange, segment }: ConfigKey) {
    return (
      this.prefix.compareTo(prefix) || this.versionRange.compareTo(versionRange) || this.segment.compareTo(segment)
    );
  }

  toString() {
    return `[${this.key}${this.versionRange.toString()}${this.segment.toString()} : ${this.prefix.toString()}]`;
  }
}
