import { Handle } from './Handle';

/** This is nearly 25 days. A host's timer that is given more elapses at once. */
const longestTimeout = 2 ** 31 - 1;

/** Calls back once after a time on the wall clock, unless the handle is disposed before. */
export function startTimer(milliseconds: number, elapse: () => void): Handle {
  let timer: ReturnType<typeof setTimeout>;
  const wait = (left: number) => {
    timer =
      left > longestTimeout ? setTimeout(() => wait(left - longestTimeout), longestTimeout) : setTimeout(elapse, left);
  };
  wait(milliseconds);
  return new Handle(() => clearTimeout(timer));
}
