const mostNested = 32;
const mostInOneGo = 5000;
let nested = 0;
let inOneGo = 0;

/** States may lead to each other in no time and without end. False, with the step left out, once that goes too far. */
export function tryNested(step: () => void): boolean {
  if (nested === 0) inOneGo = 0;
  if (nested >= mostNested || ++inOneGo > mostInOneGo) return false;
  nested++;
  try {
    step();
  } finally {
    nested--;
  }
  return true;
}
