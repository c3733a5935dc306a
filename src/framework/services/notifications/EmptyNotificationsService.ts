import type { INotificationsService } from './INotificationsService';

/** For platforms without notifications. */
export class EmptyNotificationsService implements INotificationsService {
  readonly isEnabledInOsSettings = false;

  async initialize() {}

  dispose() {}
}
