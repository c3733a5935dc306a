import { reporter } from '#framework/services/eventstream/reporters/reporter';

export class ClientServerErrorEventStream extends reporter({
  restartAppPopupTracking: 'restartAppPopupTracking',
  sessionReconnectTracking: 'sessionReconnectTracking',
}) {}
