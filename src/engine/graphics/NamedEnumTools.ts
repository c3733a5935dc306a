import { NotImplementedException } from '#core/errors';
import { EnumTools } from '#core/records/enumTools';

interface Spellings<E> {
  /** Names that are printed otherwise than the member is called. */
  readonly printed?: Readonly<Record<number, string>>;
  /** Further names under which members are parsed. */
  readonly parsed?: Readonly<Record<string, E>>;
}

/** The companion of an engine enumeration, which names itself by its whole path when asked for a value it lacks. */
export class NamedEnumTools<E extends number> extends EnumTools<E> {
  constructor(
    path: string,
    private readonly names: Readonly<Record<string, string | number>>,
    private readonly spellings: Spellings<E> = {},
  ) {
    super(path, { ...names, ...spellings.parsed }, {});
  }

  getName(value: E): string {
    const name = this.spellings.printed?.[value] ?? this.names[value];
    if (typeof name !== 'string') throw new NotImplementedException(`${this.name}.getName: ${value}`);
    return name;
  }

  override toString(value: E) {
    return this.getName(value);
  }
}
