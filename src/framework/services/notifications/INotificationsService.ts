import { service } from '#core/di/service';

export interface INotificationsService {
  readonly isEnabledInOsSettings: boolean;
  initialize(): Promise<void>;
  dispose(): void;
}
export const INotificationsService = service<INotificationsService>('INotificationsService');
