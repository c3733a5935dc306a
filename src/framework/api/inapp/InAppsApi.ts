import { rows } from '#core/records/fields';
import { get, orNone, restApi } from '../pipeline/restApi';
import { InAppMessage } from './InAppMessage';

export class InAppsApi extends restApi('InApps', {
  getMessagesAsync: orNone(
    get('messages', rows.of(InAppMessage), (event: string, value: string | number | undefined) => ({ event, value })),
  ),
}) {}
