import { formatDate, SECOND } from '../dates';
import { ArgumentException, FormatException, InvalidOperationException } from '../errors';
import { ExternalApiBase } from '../host/ExternalApiBase';
import { PlatformType } from '../host/PlatformType';
import { Logger } from '../logging/Logger';
import { FieldPathTools, isJsonObject, type JsonObject } from '../records/FieldPathTools';
import { int, list, type Type, type ValueOf } from '../records/fields';
import { JsonConvert } from '../records/JsonConvert';
import { emptyOf, mapper } from '../records/mapper';
import { DynamicConfigSource } from './DynamicConfigSource';

type PlainType = StringConstructor | NumberConstructor | typeof int | BooleanConstructor;
/** A missing number reads as 0 and a missing flag as false, so only a text can be `undefined`. */
type Safe<E> = E extends StringConstructor ? string | undefined : ValueOf<E>;
type Section = JsonObject | ReadonlyMap<string, unknown>;

/**
 * The server-side configuration. A path, "servers:assets_url", is looked up as it stands, then in the common section,
 * in that of the platform and in that of the stage.
 */
export class DynamicConfig {
  configSource = DynamicConfigSource.None;
  platformType = PlatformType.WEB;
  /** The environment whose section is read. */
  stageName: string | undefined;
  /** The version that is reported when the configuration names none. */
  applicationVersion = '';
  registrationToken: string | undefined;
  readonly hasClientSettings = checkExistClientSettings();

  private readonly log = new Logger('DynamicConfig');
  private tree: JsonObject;
  private version: string | undefined;

  /** Later streams win over earlier ones, and the provided configuration over all. */
  constructor(
    configStreams: readonly (string | Uint8Array)[] = [],
    providedConfig: JsonObject = {},
    readonly isIntegrated = false,
  ) {
    const trees = [...configStreams.map((stream) => JsonConvert.parse(stream)), providedConfig];
    this.tree = trees.filter(isJsonObject).reduce(merge, {});
  }

  /** Names the configuration in diagnostics. */
  get configVersion(): string {
    if (this.version === undefined) {
      const seconds = this.getValueSafe(Number, 'other:version');
      const created = seconds && formatDate(new Date(seconds * SECOND), '%MMM %dd %YYYY %hh:%mm:%ss');
      this.version = (created || this.applicationVersion) + (this.isIntegrated ? ' integrated' : '');
    }
    return this.version;
  }

  tryGetByPath(path: string): unknown {
    return this.nodeAt(path) ?? this.findInSections(path);
  }

  /** Returns `undefined` when the value is missing or of another type. */
  tryGet<E extends Type>(type: E, path: string): ValueOf<E> | undefined {
    const node = this.tryGetByPath(path);
    try {
      return node === undefined ? undefined : mapper.read(type, node);
    } catch (error) {
      if (error instanceof FormatException) return undefined;
      throw error;
    }
  }

  tryGetBool(path: string) {
    return this.tryGet(Boolean, path);
  }

  tryGetFloat(path: string) {
    return this.tryGet(Number, path);
  }

  tryGetInt(path: string) {
    return this.tryGet(int, path);
  }

  tryGetString(path: string) {
    return this.tryGet(String, path);
  }

  getInternalArrayOf<E extends PlainType>(type: E, path: string): ValueOf<E>[] {
    return this.tryGet(list.of(type), path) ?? [];
  }

  getListOfBools(path: string) {
    return this.getInternalArrayOf(Boolean, path);
  }

  getListOfFloats(path: string) {
    return this.getInternalArrayOf(Number, path);
  }

  getListOfInts(path: string) {
    return this.getInternalArrayOf(int, path);
  }

  getListOfStrings(path: string) {
    return this.getInternalArrayOf(String, path);
  }

  /** Logs a warning for a missing value and returns an empty one. */
  getValueSafe<E extends PlainType>(type: E, path: string): Safe<E> {
    const value = this.tryGet(type, path);
    if (value !== undefined) return value as Safe<E>;
    this.log.warn(`Couldn't get value of type ${type.name} by path [${path}]`);
    return (type === String ? undefined : emptyOf(type)) as Safe<E>;
  }

  /** Throws when the value is missing. */
  getValue<E extends Type>(type: E, path: string): ValueOf<E> {
    const node = this.nodeAt(path);
    return node === undefined ? this.getFromSections(type, path) : mapper.read(type, node);
  }

  /** Looks the key up in the sections. A missing optional value is returned as an empty one. */
  getFromSections<E extends Type>(type: E, key: string, optional = false): ValueOf<E> {
    const node = this.findInSections(key);
    if (node !== undefined) return mapper.read(type, node);
    if (optional) return emptyOf(type);
    const message = `The configuration has no value for the key [${key}]`;
    if (this.stageName === undefined) throw new InvalidOperationException(`Stage is not selected\n${message}`);
    throw new ArgumentException(message);
  }

  /** Adds or replaces the sections of stages. */
  appendStages(stages: ReadonlyMap<string, Section> | undefined) {
    if (!stages) return;
    const { Stage25: _retired, ...known } = (this.nodeAt('stage_specific') ?? {}) as JsonObject;
    this.tree = { ...this.tree, stage_specific: { ...known, ...(mapper.write(stages) as JsonObject) } };
  }

  private findInSections(key: string): unknown {
    return (
      this.nodeAt(`common:${key}`) ??
      this.nodeAt(`platform_specific:${PlatformType[this.platformType]}:${key}`) ??
      (this.stageName === undefined ? undefined : this.nodeAt(`stage_specific:${this.stageName}:${key}`))
    );
  }

  private nodeAt(path: string): unknown {
    return FieldPathTools.getFieldByPath(this.tree, path.split(':'));
  }
}

const checkExistClientSettings = () => ExternalApiBase.instance.getVar('client_type_id') !== undefined;

function merge(base: JsonObject, over: JsonObject): JsonObject {
  const merged = Object.entries(over).map(([name, value]) => {
    const former = FieldPathTools.tryGetField(base, name);
    return [name, isJsonObject(former) && isJsonObject(value) ? merge(former, value) : value] as const;
  });
  return { ...base, ...Object.fromEntries(merged) };
}
