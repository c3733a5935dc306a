import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IEmailCollectorApi } from './EmailCollectorApi';

export const longestEmail = 254;

export class EmailCollectorService {
  private readonly api = inject(IEmailCollectorApi);

  /** Only catches slips of the finger. Whether the address exists is for the server to find out. */
  isValidEmail(email: string): boolean {
    return email.length <= longestEmail && /^[^\s@]+@[^\s@.]+(\.[^\s@.]+)+$/.test(email);
  }

  submitAsync(email: string, token?: CancellationToken) {
    return this.api.submitAsync(email, token);
  }

  notifyRegistrationPopupClosed(email: string) {
    return this.api.notifyClosedAsync(email);
  }
}
export { EmailCollectorService as IEmailCollectorService };
