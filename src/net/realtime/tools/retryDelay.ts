const longestDelay = 30_000;
const variation = 0.25;

/** Doubles with each failure, and varies so that the clients of a restarted server do not all return at once. */
export function retryDelay(firstDelay: number, failures: number): number {
  const delay = Math.min(firstDelay * 2 ** (failures - 1), longestDelay);
  return delay * (1 + variation * (2 * Math.random() - 1));
}
