import { inject } from '#core/di/inject';
import { ArgumentNullException, Exception } from '#core/errors';
import { list } from '#core/records/fields';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { type AssetKey, IDynamicAssetsService } from '../dynamic/DynamicAssetsService';

/** A configuration table. The n-th text of a row is the value of the n-th key. */
export class DynamicAssetConfigDto {
  keys = list(String, []);
  values = list(list.of(String), []);

  toString() {
    return JSON.stringify(this);
  }
}

export class DynamicAssetConfigFormatException extends Exception {}

export class DynamicAssetConfigDtoCreator {
  private readonly assets = inject(IDynamicAssetsService);

  createConfigDto(key: AssetKey, name: string, token?: CancellationToken): Promise<DynamicAssetConfigDto | undefined> {
    return this.assets.getObjectAssetWithCache(DynamicAssetConfigDto, key, name, token);
  }
}

export class DynamicAssetConfigDtoValidator {
  validateConfigDto(table: DynamicAssetConfigDto | undefined) {
    if (!table) throw new ArgumentNullException('dynamicAssetConfigDto');
    if (table.values.some((texts) => texts.length !== table.keys.length)) {
      throw new DynamicAssetConfigFormatException(`Config has invalid format: ${table.toString()}`);
    }
  }
}

export class DynamicAssetConfigDtoParser {
  /** Returns the table as a JSON list of objects, in which every value is a text. */
  parseToDtoModel({ keys, values }: DynamicAssetConfigDto): string {
    const rowOf = (texts: string[]) => keys.map((key, index) => quoted(key) + ': ' + quoted(texts[index]!)).join(',');
    return `[${values.map((texts) => '{' + rowOf(texts) + '}').join(',')}]`;
  }
}

export {
  DynamicAssetConfigDtoCreator as IDynamicAssetConfigDtoCreator,
  DynamicAssetConfigDtoParser as IDynamicAssetConfigDtoParser,
  DynamicAssetConfigDtoValidator as IDynamicAssetConfigDtoValidator,
};

/** The server escapes some values itself, so only a text that would not read as it stands is escaped here. */
function quoted(text: string): string {
  const asItStands = `"${text}"`;
  try {
    JSON.parse(asItStands);
    return asItStands;
  } catch {
    return JSON.stringify(text);
  }
}
