/** Runs in the page, before its scripts: adds up the time of all that frames and timers call. */
export function timeScripts() {
  const spent = { milliseconds: 0 };
  for (const name of ['requestAnimationFrame', 'setTimeout', 'setInterval'] as const) {
    const schedule = window[name].bind(window) as (...values: unknown[]) => number;
    const timed = (callback: (...values: unknown[]) => void, ...rest: unknown[]) =>
      schedule(
        (...values: unknown[]) => {
          const start = performance.now();
          callback(...values);
          spent.milliseconds += performance.now() - start;
        },
        ...rest,
      );
    Object.assign(window, { [name]: timed });
  }
  Object.assign(globalThis, { spent });
}

/** Runs in the page: the mean time of script in that many frames. */
export async function timeFrames(count: number) {
  const { spent } = globalThis as unknown as { spent: { milliseconds: number } };
  spent.milliseconds = 0;
  for (let frame = 0; frame < count; frame++) await new Promise(requestAnimationFrame);
  return spent.milliseconds / count;
}
