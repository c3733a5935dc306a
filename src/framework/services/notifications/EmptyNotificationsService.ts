import type { INotificationsService } from './INotificationsService';

/** It serves platforms without notifications. */
export class EmptyNotificationsService implements INotificationsService {
  readonly isEnabledInOsSettings = false;

  async initialize() {}

  dispose() {}
}
