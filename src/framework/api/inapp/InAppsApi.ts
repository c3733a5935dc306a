import { list } from '#core/records/fields';
import { get, orNone, restApi } from '../pipeline/restApi';
import { InAppMessage } from './InAppMessage';

export class InAppsApi extends restApi('InApps', {
  getMessagesAsync: orNone(
    get('messages', list.of(InAppMessage), (event: string, value: string | number | undefined) => ({ event, value })),
  ),
}) {}
