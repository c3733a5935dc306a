import { inject } from '#core/di/inject';
import { GdprApi } from './GdprApi';

export class GdprService {
  private readonly gdprApi = inject(GdprApi);

  /** Whether the server has taken the request. */
  async removeUserAsync(): Promise<boolean> {
    try {
      await this.gdprApi.removeUserAsync();
      return true;
    } catch {
      return false;
    }
  }
}
