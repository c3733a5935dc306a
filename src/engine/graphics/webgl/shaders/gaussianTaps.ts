/** From the centre outwards: a bell with a deviation of 2.5 taps, cut off at the radius and to five decimals. */
export function gaussianWeights(radius: number) {
  const bell = Array.from({ length: radius + 1 }, (_, tap) => Math.exp(-(tap ** 2) / 12.5));
  const sum = 2 * bell.reduce((total, height) => total + height) - 1;
  return bell.map((height) => Math.floor((1e5 * height) / sum) / 1e5);
}

/** Defines `W0` and so on as the weights of the highest of the switches `R1` and so on that is set. */
export function weightDefines(largestRadius: number) {
  let text = '#if 0\n';
  for (let radius = largestRadius; radius >= 0; radius--) {
    text += radius ? `#elif defined(R${radius})\n` : '#else\n';
    for (const [tap, weight] of gaussianWeights(radius).entries()) text += `#define W${tap} ${weight.toFixed(5)}\n`;
  }
  return `${text}#endif`;
}

/** The text for each pair of taps, under its own switch and those of all pairs nearer to the centre. */
export function forEachTapPair(largestRadius: number, text: (tap: number) => string) {
  const pairs = Array.from({ length: largestRadius }, (_, index) => `#ifdef R${index + 1}\n${text(index + 1)}\n`);
  return pairs.join('') + '#endif\n'.repeat(largestRadius);
}
