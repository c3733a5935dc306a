import { map } from '#core/records/fields';
import { get, nothing, post, restApi } from '../../api/pipeline/restApi';

/** Every value is a JSON text. */
export class UserSettingsApi extends restApi('UserSettings', {
  /** Without keys it asks for all. */
  getAsync: get('get', map.of(String, String), (keys: readonly string[]) => ({ keys }), { isRetryAllowed: true }),
  putAsync: post('put', nothing, (key: string, value: string) => ({ key, value })),
}) {}
