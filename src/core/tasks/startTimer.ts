import { Handle } from './Handle';

/** Nearly 25 days; a host's timer that is asked for more elapses at once. */
const longestTimeout = 2 ** 31 - 1;

/** Calls back once, by the clock on the wall, unless the handle is disposed before. */
export function startTimer(milliseconds: number, elapse: () => void): Handle {
  let timer: ReturnType<typeof setTimeout>;
  const wait = (left: number) => {
    timer =
      left > longestTimeout ? setTimeout(() => wait(left - longestTimeout), longestTimeout) : setTimeout(elapse, left);
  };
  wait(milliseconds);
  return new Handle(() => clearTimeout(timer));
}
