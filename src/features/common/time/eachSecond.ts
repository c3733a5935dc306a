/** Wraps the tick of a countdown, so that it runs once a second and not in each frame. */
export function eachSecond(tick: (remaining: number) => void) {
  let shown = -1;
  return (remaining: number) => {
    const seconds = Math.floor(remaining / 1000);
    if (seconds !== shown) tick(remaining);
    shown = seconds;
  };
}
