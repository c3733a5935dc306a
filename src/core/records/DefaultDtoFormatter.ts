import type { Type, ValueOf } from './fields';
import type { IDtoFormatter } from './IDtoFormatter';
import { JsonConvert } from './JsonConvert';

export class DefaultDtoFormatter implements IDtoFormatter {
  deserialize<E extends Type>(type: E, json: string | Uint8Array): ValueOf<E> | undefined {
    return json.length ? JsonConvert.deserializeObject(json, type) : undefined;
  }

  deserializeFromObject<E extends Type>(type: E, data: unknown): ValueOf<E> {
    return JsonConvert.mapDataFromObject(type, data);
  }

  serialize(value: unknown): string {
    return JsonConvert.serializeObject(value);
  }
}
