import { messageOf } from '#core/errors';
import { Logger } from '#core/logging/Logger';
import type { RecordClass } from '#core/records/fields';
import { JsonConvert } from '#core/records/JsonConvert';
import { Resource } from '#core/Resource';

/** A built-in text that cannot be read is a fault of the build: it is logged after the complaint, and fails. */
export function readResource<T extends object>(type: RecordClass<T>, name: string, complaint: string): T {
  try {
    return JsonConvert.deserializeObject(Resource.getString(name) ?? '', type) as T;
  } catch (error) {
    new Logger(name).error(complaint + messageOf(error));
    throw error;
  }
}
