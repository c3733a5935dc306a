import { enumTools } from '#core/records/enumTools';
import { isJsonObject } from '#core/records/FieldPathTools';
import { json, list, string } from '#core/records/fields';

/** What the data of an item is. */
export enum DynamicAssetItemType {
  /** None that this client knows. */
  CONVERTER_DEFAULT_ZERO,
  /** An address. */
  Image,
  /** JSON. */
  Object,
  /** The address of a package to download. */
  Resource,
  Text,
  VideoUrl,
}
export const DynamicAssetItemTypeTools = enumTools('DynamicAssetItemType', DynamicAssetItemType);

/** A pack as the server sends it. Its items are read one by one, so that a bad one does not cost the others. */
export class RawDynamicAssetPack {
  id = '';
  data = list(json.any);
}

export class DynamicAssetMetaDto {
  id = '';
  name = string();
  version = string();
}

export class DynamicAssetItemDto {
  readonly name: string;
  readonly data: string | undefined;
  readonly type: DynamicAssetItemType;

  constructor(raw: unknown) {
    const { name, data, type } = isJsonObject(raw) ? raw : { name: '', data: null, type: null };
    const typeText = typeof type === 'string' || typeof type === 'number' ? String(type) : undefined;
    this.name = typeof name === 'string' ? name : '';
    this.data = typeof data === 'string' ? data : JSON.stringify(data ?? undefined);
    this.type = DynamicAssetItemTypeTools.tryParse(typeText, true) ?? DynamicAssetItemType.CONVERTER_DEFAULT_ZERO;
  }
}

const isValid = ({ name, data, type }: DynamicAssetItemDto) =>
  name !== '' && data !== undefined && type !== DynamicAssetItemType.CONVERTER_DEFAULT_ZERO;

/** What the server publishes under one asset key. */
export class DynamicAssetPackDto {
  readonly id: string;
  readonly assets: readonly DynamicAssetItemDto[] | undefined;

  constructor({ id, data }: RawDynamicAssetPack) {
    this.id = id;
    this.assets = data?.map((raw) => new DynamicAssetItemDto(raw)).filter(isValid);
  }

  find(name: string) {
    return this.assets?.find((item) => item.name === name);
  }
}

/** An art object. Its items come untyped: map them to their record before use. */
export class DynamicArtAssetsDto<T = unknown> {
  items = json() as T | undefined;
}
