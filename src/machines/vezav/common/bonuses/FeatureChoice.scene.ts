import { button, column, label, row, scene } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

interface FeatureWords {
  readonly of: string;
  readonly name: string;
  readonly words: string;
}

const feature = (index: number, { of, name, words }: FeatureWords) =>
  column(
    { look: 'card', size: [250, 290], gap: 6 },
    {
      [`art of feature ${index}`]: thing(of, 116, { motion: 'float' }),
      [`name of feature ${index}`]: label(name, { fontSize: 28, color: 'gold', size: [230, 36] }),
      [`words of feature ${index}`]: label(words, { fontSize: 19, lines: 2, size: [226, 50] }),
      [`item${index}`]: button().with({ label: 'Choose', size: [180, 54], fontSize: 26, tint: 'go' }),
    },
  );

/** For a machine's own scenes: the popup in which the player chooses between free spins and re-spins. */
export const featureChoicePopup = (spins: FeatureWords, held: FeatureWords) =>
  scene({
    path: 'slot/popups/choosefeature/scene.object',
    root: 'popup',
    title: 'Choose a Feature',
    nodes: {
      choices: row({ gap: 20 }, { spins: feature(0, spins), held: feature(1, held) }),
    },
  });
