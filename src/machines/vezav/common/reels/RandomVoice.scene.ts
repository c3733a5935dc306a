import { label, picture, row, timed } from '#engine/scene/contract';

/** The hero calls out one of these lines, each in a state of its own: "vo_0", "vo_1" and so on. */
export function randomVoice(lines: readonly string[]) {
  const bubble = (words: string, index: number) =>
    row(
      { look: 'plate', size: [380, 76], at: [0, 0], gap: 10, shownIn: [`vo_${index}`], motion: 'springIn' },
      {
        [`speaker ${index}`]: picture({ of: 'machine hero' }, { size: [64, 64] }),
        [`line ${index}`]: label(words, { size: [270, 40], fontSize: 26, color: 'gold' }),
      },
    );
  const lengths: Record<string, number> = { default: 0 };
  for (const index of lines.keys()) lengths[`vo_${index}`] = 900;
  const nodes = Object.fromEntries(lines.map((words, index) => [`bubble ${index}`, bubble(words, index)]));
  return timed(lengths, { nodes }).with({ size: [380, 76], at: [378, 286], overlaps: true });
}
