/** The name of the HTTP status 401. */
export const UNAUTHORIZED = 'UNAUTHORIZED';

export interface IMatchingApiObserver {
  /** The matching request was answered with an error status: its name where it has one here, else its number. */
  error(status: string, error?: unknown, details?: string): void;
}
